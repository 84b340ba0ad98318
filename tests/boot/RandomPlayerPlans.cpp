#include "activities/delivery/DeliverySpot.h"
#include "boot/RandomPlayer.h"
#include "content/vehicles/Road.h"
#include "things/houses/House.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

namespace {

// The components of those objects whose names begin like this.
template <class T>
std::vector<Handle<T>> Named(std::vector<Handle<T>> components, std::string_view beginning) {
    std::erase_if(components, [&](const auto& one) { return !one->Node().Name().starts_with(beginning); });
    return components;
}

// The active colliders of a kind that belong to objects with a certain component, or to their children.
template <class Shape, class Owner>
std::vector<Handle<Shape>> CollidersOf() {
    std::vector<Handle<Shape>> colliders = FindAll<Shape>();
    std::erase_if(colliders, [](const auto& one) { return !one->template GetInParents<Owner>(); });
    return colliders;
}

}

const std::vector<RandomPlayer::Plan>& RandomPlayer::Plans() {
    using Self = RandomPlayer;
    const auto push = [](const char* button) { return Move{&Self::Push, button}; };
    const auto write = [](const char* fieldAndText) { return Move{&Self::Write, fieldAndText}; };
    const auto use = [](const char* thing) { return Move{&Self::Use, thing}; };
    const auto goTo = [](const char* trigger) { return Move{&Self::GoTo, trigger}; };
    const Move home{&Self::Just<&Self::ComeHome>, "home"};
    const Move leave{&Self::Just<&Self::BreakConnection>, "the connection ends"};
    const Move wait{&Self::Just<&Self::WaitAWhile>, "wait"};
    const Move shoot{&Self::Just<&Self::Shoot>, "shoot"};
    const Move getIn{&Self::Just<&Self::GetIntoCar>, "get in"};
    const Move road{&Self::GoToRoad, "to the road"};
    const Move drive{&Self::Drive, "drive"};
    const Move indoors{&Self::UseInHouse, "in a house"};
    const Move door{&Self::GoToDoor, "to a door"};
    const Move guest{&Self::CallGuest, "a guest comes"};
    const Move meet{&Self::MeetOthers, "others ask him"};
    const Move neighborsCar{&Self::Just<&Self::SeeNeighborsCar>, "a neighbour's car comes or goes"};
    const Move neighborsHouse{&Self::Just<&Self::SeeNeighborsHouse>, "a neighbour's house comes or goes"};
    static const std::vector<Plan> plans{
        {"to buy", {push("Store"), push("Store"), push("Offer"), push("Continue"), push("Continue")}},
        {"to dress",
            {push("Wardrobe"), push("Dress"), push("Item"), push("Dress"), push("Item"), push("Confirm")}},
        {"to build", {use("Sign"), push("Item"), push("Build"), push("Continue"), indoors, indoors, indoors,
                         push("Choose"), push("Swatch"), push("Confirm")}},
        {"to drive", {road, push("Vehicles"), push("Item"), wait, getIn, drive, drive}},
        {"to ride with a neighbour", {neighborsCar, getIn, getIn, neighborsCar, getIn}},
        {"to visit a neighbour", {neighborsHouse, indoors, indoors, indoors, neighborsHouse, indoors}},
        {"to chat", {write("Field=Hello"), push("ChatLocal"), write("Field=Hello"), push("Chat")}},
        {"to work", {use("WorkClothes"), push("Start"), guest, use("CoffeeMachine"), wait, use("Top"),
                        use("DrinksMachine"), use("Top"), goTo("Doorway"), push("Confirm")}},
        {"to deliver",
            {goTo("Zone"), use("Talk"), push("Start"), use("Newspapers"), door, door, door, door, door}},
        {"to hunt",
            {leave, push("Continue"), push("Enter"), push("Apocalypse"), home, use("Gear"), home, shoot,
                shoot, shoot, {&Self::WaitForEndOfHunt, "until the end"}, push("Close"), push("Offer")}},
        {"to visit a friend", {meet, push("Friends"), push("FriendsRequestsTab"), push("Accept"),
                                  push("Accept"), push("FriendsTab"), push("Visit"), push("Visit")}},
        {"to visit a private world",
            {push("Worlds"), push("WorldsInvitations"), push("Go"), push("WorldsJoined"), push("Go")}},
        {"to make a private world",
            {push("Worlds"), push("CreateWorld"), write("WorldName=North"), push("Create"),
                push("WorldFriends"), push("Invite"), push("ChangeTheme"), push("Choose"), push("Enter"),
                home, push("Leave"), push("Cancel")}},
        {"to change his private world", {push("Worlds"), push("Edit"), push("ChangeTheme"), push("Choose"),
                                            push("Remove"), push("Enter")}},
        {"to leave a private world",
            {push("Worlds"), push("WorldsInvitations"), push("Go"), home, push("Leave"), push("Cancel")}},
        {"to register",
            {push("Gear"), push("Register"), write("Email=a@example.com"), write("Email again=a@example.com"),
                write("Password=a long secret"), write("Password again=a long secret"), push("Submit")}},
        {"to sign in again",
            {push("Gear"), push("SignOut"), push("Cancel"), push("Continue"), push("Sign in"),
                write("Email=a@example.com"), push("Reset"), push("Send"), push("Continue"),
                write("Password=a long secret"), push("Submit"), push("World")}},
    };
    return plans;
}

bool RandomPlayer::MakePlan() {
    if (!_moves.empty() || !ComeHome() || FrontScreen() != "HUD")
        return false;
    _plan = &Pick(Plans());
    _moves = _plan->Moves;
    _missedMoves = 0;
    Tell(_plan->Name);
    return true;
}

void RandomPlayer::MakeNextMove() {
    const Move& move = _moves.front();
    _moves = _moves.subspan(1);
    fmt::print(" goes on {}", _plan->Name);
    Tell(move.What);
    const bool isMade = Within(2, [&] { return (this->*move.Do)(move.What); });
    _missedMoves = isMade ? 0 : _missedMoves + 1;
    if (!isMade)
        Tell("not now");
    if (_missedMoves == 3)
        _moves = {};
}

bool RandomPlayer::Push(std::string_view button) {
    std::vector<Handle<TweenButton>> buttons = Named(FindAll<TweenButton>(), button);
    std::erase_if(buttons, [](const auto& one) { return !one->IsInteractable() || !IsReachable(*one); });
    if (buttons.empty() || FrontScreen().empty())
        return false;
    // What he owns is at the beginning of lists.
    const auto first = std::ranges::max_element(
        buttons, {}, [](const auto& one) { return MiddleOf(*one).y - MiddleOf(*one).x; });
    const auto click = [this, spot = MiddleOf(Number(2) == 0 ? **first : *Pick(buttons))] { Click(spot); };
    const int manner = Number(30);
    if (manner < 4)
        WithSlowServer(click);
    else
        click();
    if (manner >= 24) {
        Tell("twice");
        click();
    }
    return true;
}

bool RandomPlayer::Write(std::string_view fieldAndText) {
    const std::size_t sign = fieldAndText.find('=');
    const std::string field(fieldAndText.substr(0, sign));
    const Handle<SceneNode> parent = Find(field);
    const auto input = parent ? parent->GetInChildren<TextField>() : nullptr;
    if (!input || !IsReachable(*input))
        return false;
    Click(*input);
    Type({"leftCtrl", "a"});
    Type(std::string(fieldAndText.substr(sign + 1)));
    // In the chat this sends the line.
    if (FrontScreen() == "HUD")
        Type({"enter"});
    return true;
}

bool RandomPlayer::Use(std::string_view thing) {
    return UseOneOf(Named(FindAll<ShapeCollider>(), thing));
}

bool RandomPlayer::UseInHouse(std::string_view) {
    return UseOneOf(CollidersOf<ShapeCollider, House::House>());
}

bool RandomPlayer::GoTo(std::string_view trigger) {
    return GoIntoOneOf(Named(FindAll<BoxCollider>(), trigger));
}

bool RandomPlayer::GoToDoor(std::string_view) {
    return GoIntoOneOf(CollidersOf<BoxCollider, Delivery::DeliverySpot>());
}

bool RandomPlayer::GoToRoad(std::string_view) {
    if (!CanGo())
        return false;
    GoNear(Content::Vehicles::RoadAt(static_cast<float>(Number(200))).Position);
    return true;
}

bool RandomPlayer::Drive(std::string_view) {
    Input().Write("<Keyboard>/w", 1);
    const bool hasSteered = Walk();
    Input().Write("<Keyboard>/w", 0);
    return hasSteered;
}

bool RandomPlayer::WaitForEndOfHunt(std::string_view) {
    return IsHunting() && Within(120, [] { return !IsHunting(); });
}

bool RandomPlayer::CallGuest(std::string_view) {
    _others.front()->SendToBar();
    return true;
}

bool RandomPlayer::MeetOthers(std::string_view) {
    for (const auto& other : _others)
        other->RequestFriendship(UserId());
    return true;
}
