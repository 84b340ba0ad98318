#pragma once

#include "boot/InWorldTest.h"
#include "physics/BoxCollider.h"

// A player who does things in orders that nobody has thought of. Each seed makes another player. He prints
// each step as he takes it, with what he sees and what he is busy with.
class RandomPlayer : public InWorldTest {
protected:
    // Enters the world, where he meets others. Players with even seeds have a phone, and every fifth player
    // begins as a newcomer on the connection screen.
    explicit RandomPlayer(int seed);

    // Does one of the things that are possible now, which are listed in Acts(), or goes on with his plan.
    void DoSomething();

    // How many steps he has taken.
    int StepCount() const { return _stepCount; }

    // Whether he has cut off or delayed requests since the last call of ForgetDisturbances.
    bool HasDisturbedRequests() const { return _hasDisturbedRequests; }

    void ForgetDisturbances() { _hasDisturbedRequests = false; }

    // Returns to the HUD or the connection screen by closing what is open, by "no", Escape and waiting. A new
    // player must enter the world first. Returns false if he is stuck.
    bool ComeHome();

    // Whether the condition comes to hold within this time. Time stands still while other threads work for
    // the game.
    bool Within(double seconds, const std::function<bool()>& condition);

    // The buttons that nothing covers, without the one that ends the game.
    static std::vector<Engine::Handle<TweenButton>> ReachableButtons();

    static bool IsInWorld();
    static std::string UserId();

private:
    struct Act {
        std::string_view Name;
        // How often he does it, compared with the others: while the HUD is in front, and otherwise.
        int InWorld;
        int OnScreens;
        // Returns false if it is not possible now.
        bool (RandomPlayer::*Do)();
    };

    // One step of a plan.
    struct Move {
        // Returns false if it is not possible now.
        bool (RandomPlayer::*Do)(std::string_view what);
        std::string_view What;
    };

    // The way to something that chance alone would hardly ever reach. It begins at the HUD.
    struct Plan {
        std::string_view Name;
        std::vector<Move> Moves;
    };

    static const std::vector<Act>& Acts();
    static const std::vector<Plan>& Plans();

    // Does nothing on a square without a bar, or if the others are there already.
    void InviteOthers();
    // Lets the others play, and ends the connection when its time has come.
    void UpdateSurroundings();
    void DoAnyAct();
    // The screen in front, and what he is busy with.
    static std::string Situation();
    static bool IsHunting();

    // --- Plans. Their moves name objects by the beginnings of their names ---

    bool MakePlan();
    // Leaves the move out if it does not become possible soon, and gives up the plan after several such
    // moves.
    void MakeNextMove();
    // Presses a button: once, twice, or while the server is slow.
    bool Push(std::string_view button);
    // Fills a field, as in "Email=a@example.com".
    bool Write(std::string_view fieldAndText);
    bool Use(std::string_view thing);
    bool UseInHouse(std::string_view);
    bool GoTo(std::string_view trigger);
    bool GoToDoor(std::string_view);
    bool GoToRoad(std::string_view);
    bool Drive(std::string_view);
    bool WaitForEndOfHunt(std::string_view);
    bool CallGuest(std::string_view);
    bool MeetOthers(std::string_view);

    // Makes an act a move.
    template <bool (RandomPlayer::*act)()>
    bool Just(std::string_view) {
        return (this->*act)();
    }

    // --- His neighbour, who is another player ---

    // Brings the neighbour's car onto the road, or removes it.
    bool SeeNeighborsCar();
    // Builds the neighbour's house, or removes it.
    bool SeeNeighborsHouse();
    // Seats the neighbour anywhere, also in somebody's car or house.
    bool SeeNeighborSitDown();
    bool HearNeighbor();
    // Makes the neighbour leave or come back.
    bool SeeNeighborLeave();
    // The neighbour's house or car, or an empty text.
    std::string PropertyOfNeighbor(int kind);

    // --- Buttons, keys and texts ---

    bool PressButton();
    bool PressButtonTwice();
    bool PressButton(int times);
    // Presses the first of these buttons that can be pressed. Returns false if there is none.
    bool PressOneOf(std::initializer_list<const char*> names);
    // Whether a click on the middle of a control reaches it.
    static bool IsReachable(const Engine::Component& control);
    bool PressKey();
    bool TypeText();
    bool TapSomewhere();
    bool DragSomewhere();
    Engine::Vector2 AnySpot();

    // --- In the world ---

    // Whether he is in the world, and either the HUD is in front or the screens are just changing.
    static bool CanGo();
    bool UseThing();
    bool UseOneOf(std::vector<Engine::Handle<Engine::ShapeCollider>> things);
    // Taps a thing, and usually chooses a command if a menu opens.
    void UseFromNearby(const Engine::ShapeCollider& thing);
    bool GoToTrigger();
    bool GoIntoOneOf(std::vector<Engine::Handle<Engine::BoxCollider>> triggers);
    bool Walk();
    bool GetIntoCar();
    bool Shoot();
    // Takes the next step on the way from the connection screen into the world.
    bool GoOnIntoWorld();
    // Goes to any place near a target where there is room for him, and looks at the target.
    void GoNear(const Engine::Vector3& target);
    void TapFromNearby(const Engine::ShapeCollider& thing);

    // --- Time, the connection, the machine ---

    bool WaitAWhile();
    void Wait(double seconds);
    bool BreakConnection();
    bool UseSlowServer();
    // The game server stands still during the action, and for a while after it.
    void WithSlowServer(const std::function<void()>& action);
    bool UseSlowMachine();
    // A phone has no windows.
    bool ResizeWindow();

    // --- Choices ---

    int Number(int below) { return static_cast<int>(_random() % static_cast<unsigned>(below)); }

    template <class List>
    const typename List::value_type& Pick(const List& list) {
        return list[static_cast<std::size_t>(Number(static_cast<int>(list.size())))];
    }

    // Picks a name first, so that twelve chairs are no likelier than one door.
    template <class T>
    const Engine::Handle<T>& PickByName(const std::vector<Engine::Handle<T>>& list) {
        std::map<std::string, std::vector<const Engine::Handle<T>*>> byName;
        for (const Engine::Handle<T>& one : list)
            byName[one->Node().Name()].push_back(&one);
        return *Pick(std::next(byName.begin(), Number(static_cast<int>(byName.size())))->second);
    }

    // Prints a detail of the present step.
    static void Tell(std::string_view detail);

    const int _seed;
    std::mt19937 _random;
    int _stepCount = 0;
    // His latest plan, or null, and the moves that are left of it.
    const Plan* _plan = nullptr;
    std::span<const Move> _moves;
    // How many moves in a row he has left out.
    int _missedMoves = 0;
    // Also read by other threads, which write to the log.
    std::atomic<bool> _hasDisturbedRequests = false;
    LocalServer::Venue _square;
    std::vector<std::unique_ptr<LocalServer::SimulatedPlayer>> _others;
    std::optional<OtherPlayer> _neighbor;
    bool _isNeighborHere = false;
    // When the connection will end, in the middle of whatever he does then.
    std::optional<double> _endOfConnection;
    // The latest connection that the server has ended. The game may not have noticed it yet.
    Engine::Handle<Quenlow::Zimbary::Gameplay::Server::ServerConnection> _brokenConnection;
    const Engine::PhaseWork _surroundings{Engine::Phase::Early, [this] { UpdateSurroundings(); }};
};
