#include "activities/shooter/ui/ShooterGameResultView.h"
#include "activities/shooter/ui/ShooterRewardTrackView.h"
#include "content/hud/HuntIcons.h"
#include "content/hud/RoundPanel.h"
#include "content/screens/Screens.h"
#include "content/sounds/Sounds.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"
#include "content/toolkit/Signs.h"
#include "player/spawning/EnableDisableSoundTrigger.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Shooter::UI;
using namespace Quenlow::Zimbary::Gameplay::Shooter::UI::ShooterRewardTrack;
using Quenlow::Zimbary::Gameplay::UI::ImageFillSlider;

namespace {

UiImage& AddPicture(SceneNode& parent, Ref<Sprite> picture) {
    auto& image = AddWidget<UiImage>(parent, "Picture");
    image.SetSprite(std::move(picture));
    image.SetTakesPointer(false);
    return image;
}

// --- The result ---

// Adds a line of the result: what the points are for, the number of it, and the points.
ShooterGameResultView::LineView AddLine(SceneNode& column, const char* name, Ref<Sprite> picture) {
    UiImage& plate = AddPlate(column, name, Hollow);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(0, 76));
    AddPicture(plate.Node(), std::move(picture)).Rectangle().Place({0, 0.5f}, Vector2(56), {48, 0});
    UiText& text = AddText(plate.Node(), "Name", "", 30, Ink, Alignment::MiddleLeft);
    text.Rectangle().Fill(94, 0, 270, 0);
    SetLocalizedText(text, name);
    UiText& amount = AddText(plate.Node(), "Amount", "", 34, Ink, Alignment::MiddleRight);
    amount.SetBold(true);
    amount.Rectangle().Place({1, 0.5f}, {90, 76}, {-225, 0});
    UiText& points = AddText(plate.Node(), "Points", "", 30, Faded, Alignment::MiddleRight);
    points.Rectangle().Place({1, 0.5f}, {150, 76}, {-99, 0});
    return {amount, points};
}

void BuildHuntResult(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 760, "");
    SetLocalizedText(*column.FindDescendant("Title")->Get<UiText>(), "HuntOver");
    root.Add<Quenlow::Zimbary::Gameplay::Player::EnableDisableSoundTrigger>()._sound =
        Ref(&AssetOf(BuildClosingBell));
    auto& popup = root.Add<ShooterGameResultView>();
    popup._score = AddText(column, "Score", "", 72, Clay, Alignment::MiddleCenter);
    popup._score->SetBold(true);
    popup._commonZombieLine = AddLine(column, "HuntSleepwalkers", SleepwalkerIcon());
    popup._eliteZombieLine = AddLine(column, "HuntBigSleepwalkers", BigSleepwalkerIcon());
    popup._deathLine = AddLine(column, "HuntNaps", PillowIcon());
    popup._footNoteText = AddText(column, "Record", "", 30, Ink, Alignment::MiddleCenter);
    popup._closeButton = AddLocalizedButton(column, "Close", "HuntGoOn", Clay);
    popup._mvpText = {"HuntRecord", "A new record! The whole town will dream of you."};
    popup._nonMvpText = {"HuntNoRecord", "Points to the record: {0}"};
    popup._noRecordText = {"HuntNoChampion", "Nobody holds the record yet."};
    popup._singleScoreText = {"HuntPoints", "{0} pts"};
    popup._totalScoreText = {"HuntTotal", "Score: {0}"};
}

// --- The rewards ---

struct Reward {
    // The item's global id.
    int ItemId;
    // The points at which the track reaches this reward. They must match LocalServer::Enemies::Rewards.
    int Points;
};

// The nightcap, the slippers, and the sleepwalker's walk.
constexpr std::array<Reward, 3> Rewards{{{26, 15}, {106, 150}, {900'004, 300}}};

constexpr float TrackWidth = 860;
constexpr float CellSize = 150;
constexpr float PieceWidth = TrackWidth / Rewards.size() - CellSize;
// Height of a cell's middle above that of the track.
constexpr float CellHeight = 30;

// Adds a badge in the corner of a reward.
SceneNode& AddBadge(SceneNode& cell, std::string name, const Color32& color) {
    UiImage& badge = AddDisc(cell, std::move(name), color);
    badge.Rectangle().Place({1, 0}, Vector2(48), {-16, 16});
    badge.SetTakesPointer(false);
    return badge.Node();
}

SceneNode& AddTick(SceneNode& cell, std::string name) {
    SceneNode& badge = AddBadge(cell, std::move(name), Leaf);
    AddText(badge, "Text", "✓", 34, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    return badge;
}

ShooterRewardItemCellView& AddReward(SceneNode& track, const Reward& reward, float place) {
    UiImage& rim = AddDisc(track, "Reward", Hollow);
    rim.Rectangle().Place({0, 0.5f}, Vector2(CellSize), {place, CellHeight});
    SceneNode& cell = rim.Node();
    UiImage& fill = AddDisc(cell, "Fill", Clay);
    fill.Rectangle().Fill();
    fill.SetFill(FillMethod::Radial, FillOrigin::Left);
    UiImage& face = AddDisc(cell, "Face", Paper);
    face.Rectangle().Fill(10, 10, 10, 10);
    UiText& points = AddText(cell, "Points", ToText(reward.Points), 28, Faded, Alignment::MiddleCenter);
    points.Rectangle().Place({0.5f, 0}, {CellSize, 40}, {0, -28});

    auto& view = cell.Add<ShooterRewardItemCellView>();
    view._thumbnailController = AddThumbnail(face.Node());
    view._thumbnailController->_thumbnailImage->Rectangle().Fill(16, 16, 16, 16);
    view._imageSlider = cell.Add<ImageFillSlider>();
    view._imageSlider->_image = fill;
    SceneNode& lock = AddBadge(cell, "Locked", Hollow);
    AddPicture(lock, PadlockSign()).Rectangle().Fill(9, 9, 9, 9);
    view._lockStateParent = lock;
    view._unlockStateParent = AddTick(cell, "Unlocked");
    SceneNode& unlocking = AddTick(cell, "Unlocking");
    AddPopAnimation(unlocking, 3);
    view._unlockingStateParent = unlocking;
    return view;
}

// Lets its children, drops of water, rise to the track again and again.
class RisingDrops final : public Tween {
public:
    static constexpr int Count = 14;

protected:
    void Begin() override {}

    void Show(float progress) override {
        for (std::size_t i = 0; i < Node().Children().size(); ++i) {
            SceneNode& drop = *Node().Children()[i];
            const float share = static_cast<float>(i) / Count;
            const float way = std::fmod(progress + 3 * share, 1.0f);
            const float aside = TrackWidth * (std::fmod(share * 5.3f, 1.0f) - 0.5f);
            drop.Require<Engine::Rectangle>().SetAnchoredPosition({aside * (0.35f + 0.65f * way), 190 * way});
            drop.Transform().SetLocalScale(Vector3(std::sin(way * std::numbers::pi_v<float>)));
        }
    }
};

SceneNode& AddDrops(SceneNode& track) {
    SceneNode& drops = AddRectangle(track, "Drops").Node();
    drops.Require<Rectangle>().Place({0.5f, 0}, Vector2(0), {0, -40});
    for (int i = 0; i < RisingDrops::Count; ++i)
        AddPicture(drops, DropIcon()).Rectangle().Place({0.5f, 0.5f}, Vector2(34));
    auto& rising = drops.Add<RisingDrops>();
    rising._duration = 0.9f;
    rising._easing = Easing::Linear;
    rising._loops = -1;
    rising._playsWhenEnabled = true;
    drops.SetActive(false);
    return drops;
}

// Adds the track of rewards. Points first fill the bar before a reward, then the rim around it.
void AddTrack(SceneNode& column, ShooterRewardTrackView& popup) {
    SceneNode& track = AddRectangle(column, "Track").Node();
    track.Add<LayoutElement>().SetPreferredSize(Vector2(TrackWidth, 230));
    float place = 0;
    int start = 0;
    for (const Reward& reward : Rewards) {
        const int rim = start + (reward.Points - start) * 2 / 3;
        Slider& piece = AddMeter(track, Clay, {PieceWidth + 24, 28}, {place + PieceWidth / 2, CellHeight});
        popup._progressionSliders.push_back({piece, start, rim});
        place += PieceWidth + CellSize / 2;
        popup._rewardTrack.push_back({reward.ItemId, rim, reward.Points, AddReward(track, reward, place)});
        place += CellSize / 2;
        start = reward.Points;
    }
    popup._collectingPointsParticles = AddDrops(track);
}

void BuildHuntRewards(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, TrackWidth + 120, "");
    SetLocalizedText(*column.FindDescendant("Title")->Get<UiText>(), "HuntRewards");
    auto& popup = root.Add<ShooterRewardTrackView>();
    AddTrack(column, popup);
    popup._collectingSound = Ref(&AssetOf(BuildChime));

    // The number of points covers the close button until all of them have been collected.
    SceneNode& end = AddRectangle(column, "End").Node();
    end.Add<LayoutElement>().SetPreferredSize(Vector2(TrackWidth, 108));
    popup._closeButton = AddLocalizedButton(end, "Close", "HuntGoOn", Clay);
    popup._closeButton->Rectangle().Fill(0, 12, 0, 12);
    UiImage& overlay = AddPlate(end, "Points", Ink);
    overlay.Rectangle().Fill();
    popup._showPointsText = AddText(overlay.Node(), "Text", "", 32, Paper, Alignment::MiddleCenter);
    popup._showPointsText->SetHasTags(true);
    popup._showPointsText->Rectangle().Fill();
    popup._pointsOverlay = overlay.Node();
    popup._noPointsText = {"HuntNoPoints", "Well splashed!"};

    popup._ctaButton = AddLocalizedButton(column, "Offer", "HuntOffer", Leaf);
}

}

void ConfigureHuntResult(AddressablePopupConfig& config) {
    config.SetName("Result of a hunt");
    config._asset->_assetReference = BuildHuntResult;
}

void ConfigureHuntRewards(AddressablePopupConfig& config) {
    config.SetName("Rewards of a hunt");
    config._asset->_assetReference = BuildHuntRewards;
}

}
