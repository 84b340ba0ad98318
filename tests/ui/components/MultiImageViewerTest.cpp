#include "ui/components/MultiImageViewer.h"

#include "support/UiTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::UI::BulletImage;
using Quenlow::Zimbary::Gameplay::UI::MultiImageViewer;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

// A viewer with an arrow on each side and three bullets.
class MultiImageViewerTest : public UiTest {
protected:
    MultiImageViewerTest() {
        const auto addArrow = [this](float x) {
            auto& image = AddWidget<UiImage>(Screen, "Arrow");
            image.Rectangle().Place({0, 0}, {50, 50}, {x, 100});
            return Handle(image.Node().Add<TweenButton>());
        };
        Viewer._left = addArrow(100);
        Viewer._right = addArrow(300);
        Viewer._holder = AddWidget<RawImage>(Screen, "Picture");
        Viewer._spinner = Screen.Node().AddChild("Spinner");
        for (int i = 0; i < 3; ++i) {
            auto& bullet = AddWidget<BulletImage>(Screen, "Bullet");
            bullet._full = AddWidget<UiImage>(bullet, "Full");
            bullet._empty = AddWidget<UiImage>(bullet, "Empty");
            bullet.SetEmpty();
            Viewer._bullets.push_back(bullet);
        }
        Viewer._timeToCycle = 2;
    }

    void SetPictures(int count) {
        _pictures.clear();
        for (int i = 0; i < count; ++i)
            _pictures.push_back(Make<Texture>(Image(1, 1)));
        Viewer.SetThumbs(_pictures);
    }

    // The number of the shown picture, and a "*" for each full bullet.
    std::string Shown() const {
        if (!Viewer._holder->Node().IsActive())
            return Viewer._spinner->IsActive() ? "spinner" : "nothing";
        const auto found = std::ranges::find(_pictures, Viewer._holder->Texture());
        std::string shown = std::to_string(found - _pictures.begin()) + " ";
        for (const auto& bullet : Viewer._bullets)
            shown += bullet->_full->Node().IsActive() ? '*' : '.';
        return shown;
    }

    Canvas& Screen = MakeHiddenCanvas();
    MultiImageViewer& Viewer = AddWidget<MultiImageViewer>(Screen, "Viewer");

private:
    MultiImageViewer::Thumbs _pictures;
};

}

TEST_F(MultiImageViewerTest, TheArrowsCycleThroughThePictures) {
    Screen.Node().SetActive(true);
    EXPECT_EQ(Shown(), "spinner");
    Click(*Viewer._left);
    SetPictures(3);
    EXPECT_EQ(Shown(), "0 *..");
    Click(*Viewer._left);
    EXPECT_EQ(Shown(), "2 ..*");
    Click(*Viewer._right);
    EXPECT_EQ(Shown(), "0 *..");

    SetPictures(4);
    Click(*Viewer._left);
    EXPECT_EQ(Shown(), "3 ...") << "there is no bullet for it";
    SetPictures(0);
    EXPECT_EQ(Shown(), "spinner");
}

TEST_F(MultiImageViewerTest, NewPicturesRestartTheTimer) {
    Viewer._automatic = true;
    Screen.Node().SetActive(true);
    EXPECT_FALSE(Viewer._left->Node().IsActive());
    SetPictures(3);
    Turn(1.5);
    SetPictures(3);
    Turn(1.5);
    EXPECT_EQ(Shown(), "0 *..");
    Turn(0.6);
    EXPECT_EQ(Shown(), "1 .*.");
}

TEST_F(MultiImageViewerTest, PicturesThatCameWhileItWasHiddenCycleWheneverItIsShown) {
    Viewer._automatic = true;
    Screen.Node().SetActive(true);
    Screen.Node().SetActive(false);
    SetPictures(3);
    Screen.Node().SetActive(true);
    EXPECT_EQ(Shown(), "0 *..");
    Turn(2.1);
    EXPECT_EQ(Shown(), "1 .*.");
    Screen.Node().SetActive(false);
    Screen.Node().SetActive(true);
    Turn(2.1);
    EXPECT_EQ(Shown(), "2 ..*");
}
