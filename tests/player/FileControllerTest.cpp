#include "player/movement/FileController.h"

#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::MovementController::RemoteInterpolator;
using Quenlow::Zimbary::Gameplay::MovementController::Controllers::FileController;

namespace {

class FileControllerTest : public EngineTest {
protected:
    // Plays a recording, and returns what was sent in each frame of a tenth of a second.
    std::vector<std::string> Play(const std::string& recording, int frames) {
        WriteTextFile(DataFolder() + "/" + FileController::FileName, recording);
        SceneNode& node = NewNode("Copy");
        auto& controller = node.Add<FileController>();
        controller._interpolator = node.Add<RemoteInterpolator>();
        controller._play = true;
        std::vector<std::string> sent;
        Log::Written().Subscribe([&](const LogEntry& entry) {
            if (entry.Level == LogLevel::Info)
                sent.back() += entry.Message;
        });
        for (int frame = 0; frame < frames; ++frame) {
            sent.emplace_back();
            Turn(0.1);
        }
        DestroyNow(node);
        return sent;
    }
};

TEST_F(FileControllerTest, PlaysTheRecordingOverAndOver) {
    EXPECT_THAT(Play("7.5;1;2;3;0;90;0;5\n7.75;2;2;3;0;90;0;9\r\n8;3;2;3;0;90;0;13\n", 8),
        testing::ElementsAre("--->[Movable] send: (1.00, 2.00, 3.00) (5 (0))", "", "",
            "--->[Movable] send: (2.00, 2.00, 3.00) (9 (3))", "",
            "--->[Movable] send: (3.00, 2.00, 3.00) (13 (5))",
            "--->[Movable] send: (1.00, 2.00, 3.00) (5 (6))", ""));
}

TEST_F(FileControllerTest, PlaysNothingOfADamagedRecording) {
    for (const char* const recording : {"", "1;2;3;0;0;0;0;1\n1;2;3", "1;2;3;0;0;0;0;300", "a;2;3;0;0;0;0;3"})
        EXPECT_THAT(Play(recording, 3), testing::Each("")) << recording;
    EXPECT_EQ(Logged(LogLevel::Exception).size(), 3u);
}

}
