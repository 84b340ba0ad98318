#include "player/cameras/CameraService.h"

#include "engine/cameras/CameraDirector.h"
#include "engine/cameras/FreeLookCamera.h"
#include "engine/scene/Scene.h"
#include "foundation/services/ServiceLocator.h"
#include "player/performance/PerformanceManager.h"
#include "support/EngineTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::CameraSystem::CameraService;
using Quenlow::Zimbary::Gameplay::Performance::PerformanceManager;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using testing::ElementsAre;

namespace {

class CameraServiceTest : public EngineTest {
protected:
    CameraServiceTest() {
        ServiceLocator::Add(Service);
        Service->OnRequestCameraChange().Subscribe(
            [this](VirtualCamera& camera) { Requested.push_back(camera.Name()); });
    }

    template <class T = VirtualCamera>
    T& AddCamera(const std::string& name) {
        SceneNode& node = NewNode(name);
        node.SetActive(false);
        T& camera = node.Add<T>();
        Cameras.emplace_back(camera);
        return camera;
    }

    // The names of the cameras that are switched on.
    std::vector<std::string> EnabledCameras() const {
        std::vector<std::string> names;
        for (const Handle<VirtualCamera>& camera : Cameras) {
            if (camera && camera->IsOn())
                names.push_back(camera->Name());
        }
        return names;
    }

    const Ref<CameraService> Service = Make<CameraService>();
    std::vector<Handle<VirtualCamera>> Cameras;
    std::vector<std::string> Requested;
};

TEST_F(CameraServiceTest, OnlyTheTopOfTheStackIsOn) {
    VirtualCamera& walk = AddCamera("Walk");
    VirtualCamera& seat = AddCamera("Seat");
    Service->RequestCameraChange(walk);
    Service->RequestCameraChange(seat);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Seat"));
    Service->TurnOffCamera(walk);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Seat")) << "it is not on top";
    Service->RequestCameraChange(seat);
    Service->TurnOffCamera(seat);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Seat")) << "it was asked for twice";
    Service->TurnOffCamera(seat);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Walk"));
    Service->TurnOffCamera(walk);
    EXPECT_THAT(EnabledCameras(), ElementsAre());
    EXPECT_FALSE(Service->GetCurrentCamera());
    EXPECT_THAT(Requested, ElementsAre("Walk", "Seat", "Seat"));
}

TEST_F(CameraServiceTest, ACameraThatReplacesAnotherLeavesTheCamerasAboveIt) {
    VirtualCamera& aim = AddCamera("Aim");
    VirtualCamera& nap = AddCamera("Nap");
    VirtualCamera& plot = AddCamera("Plot");
    Service->ReplaceCamera(aim, nap);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Nap")) << "there was none to replace";
    Service->ReplaceCamera(nap, aim);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Aim"));
    Service->RequestCameraChange(plot);
    Service->ReplaceCamera(aim, nap);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Plot"));
    Service->TurnOffCamera(plot);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Nap"));
    EXPECT_THAT(Requested, ElementsAre("Nap", "Aim", "Plot"));
}

TEST_F(CameraServiceTest, ACameraThatIsRemovedUnderAnotherDoesNotComeBack) {
    VirtualCamera& walk = AddCamera("Walk");
    VirtualCamera& seat = AddCamera("Seat");
    VirtualCamera& ride = AddCamera("Ride");
    for (VirtualCamera* const camera : {&walk, &seat, &ride})
        Service->RequestCameraChange(*camera);
    Service->RemoveCamera(seat);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Ride"));
    Service->RemoveCamera(ride);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Walk"));
    Service->RemoveCamera(seat);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Walk"));
}

TEST_F(CameraServiceTest, ResettingReplacesTheStackByTheDefaultCamera) {
    VirtualCamera& seat = AddCamera("Seat");
    Service->RequestCameraChange(seat);
    Service->ForceRecenter();
    Service->ResetToDefaultCamera();
    EXPECT_THAT(EnabledCameras(), ElementsAre()) << "there is no default camera yet";

    auto& walk = AddCamera<FreeLookCamera>("Walk");
    Service->SetDefaultCamera(walk);
    Service->RequestCameraChange(seat);
    Service->ResetToDefaultCamera();
    EXPECT_THAT(EnabledCameras(), ElementsAre("Walk"));
    EXPECT_THAT(Requested, ElementsAre("Seat", "Seat", "Walk"));

    walk.SetHeading(70);
    walk.SetHeight(1);
    Service->ForceRecenter();
    EXPECT_EQ(walk.Heading(), 0);
    EXPECT_EQ(walk.Height(), 0.5f);

    Service->CleanUp();
    EXPECT_THAT(EnabledCameras(), ElementsAre("Walk"));
    EXPECT_FALSE(Service->GetCurrentCamera());
}

TEST_F(CameraServiceTest, ADestroyedCameraGivesWayToTheOneBelow) {
    VirtualCamera& walk = AddCamera("Walk");
    VirtualCamera& first = AddCamera("First");
    VirtualCamera& second = AddCamera("Second");
    for (VirtualCamera* const camera : {&walk, &first, &second})
        Service->RequestCameraChange(*camera);
    DestroyNow(first.Node());
    DestroyNow(second.Node());
    EXPECT_EQ(Service->GetCurrentCamera().Get(), &walk);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Walk"));

    VirtualCamera& third = AddCamera("Third");
    VirtualCamera& fourth = AddCamera("Fourth");
    Service->RequestCameraChange(third);
    Service->RequestCameraChange(fourth);
    DestroyNow(third.Node());
    Service->TurnOffCamera(fourth);
    EXPECT_THAT(EnabledCameras(), ElementsAre("Walk"));
}

class PerformanceManagerTest : public CameraServiceTest {
protected:
    PerformanceManagerTest()
        : Walk(AddCamera<FreeLookCamera>("Walk")) {
        Service->RequestCameraChange(Walk);
        Manager = NewNode("Performance").Add<PerformanceManager>();
        Manager->FPSSampleCallback().Subscribe([this](int sample) { Samples.push_back(sample); });
    }

    // Runs at this many frames a second.
    void Play(double seconds, int rate) { Turn(1.0 / rate, static_cast<int>(std::lround(seconds * rate))); }

    FreeLookCamera& Walk;
    Handle<PerformanceManager> Manager;
    std::vector<int> Samples;
};

TEST_F(PerformanceManagerTest, ReportsTheFrameRateOfEachInterval) {
    Play(19.9, 30);
    EXPECT_THAT(Samples, ElementsAre());
    Play(3, 30);
    EXPECT_GT(Samples.size(), 20u);
    EXPECT_THAT(Samples, testing::Each(30));
    Turn(0);
    Samples.clear();
    Clock::SetTargetFrameRate(20);
    Play(1, 30);
    EXPECT_THAT(Samples, testing::Each(20));
}

TEST_F(PerformanceManagerTest, ALowFrameRateReducesTheViewingDistance) {
    Play(21, 30);
    for (const int rate : {10, 4}) {
        Walk._lens.FarClip = 1000;
        Play(9, rate);
        EXPECT_EQ(Walk._lens.FarClip, 1000);
        Play(1, 30);
        Play(9, rate);
        EXPECT_EQ(Walk._lens.FarClip, 1000) << "it was fast meanwhile";
        Play(2, rate);
        EXPECT_EQ(Walk._lens.FarClip, 200) << rate;
        Play(1, 30);
    }
    auto& aim = AddCamera<FreeLookCamera>("Aim");
    Service->RequestCameraChange(AddCamera("Seat"));
    Service->RequestCameraChange(aim);
    EXPECT_EQ(aim._lens.FarClip, 200);
    aim._lens.FarClip = 600;
    Manager->ClipFarDistance(-1);
    EXPECT_EQ(aim._lens.FarClip, 300);
}

}
