/*
 * Runs one zombie as a state machine around _modeInternal. Server updates arrive through the
 * components that Initialize subscribes to, hits arrive through ReceiveHit, and OnFrame advances
 * the current mode. A hit changes health here at once and is also sent to the server, so later
 * reports are compared with the local value before they count. Only the client that controls a
 * chasing zombie samples its position in OnPhysicsStep; the others run it towards the controlling
 * player or snap it to received positions. Once _disconnected is set, hits, frames and physics
 * steps do nothing.
 */
#include "activities/shooter/enemies/Enemy.h"

#include "activities/shooter/ShooterGameService.h"
#include "engine/core/Clock.h"
#include "navigation/NavigationAgent.h"
#include "player/movement/RemoteInterpolator.h"
#include "session/features/EnemyShooterFeature.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

using namespace Engine;
using namespace Entities::Components;
using MovementController::RemoteInterpolator;
using Utils::ServiceLocator;
using Mode = Shooter::EnemyMode;

namespace {

// The enum's value is the index, so the names must keep the order of EnemyMode. A value beyond the
// six names makes at() throw.
std::string NameOf(Mode mode) {
    constexpr std::array Names = {"Wandering", "Aggro", "Attack", "Death", "Respawning", "None"};
    return Names.at(static_cast<std::size_t>(mode));
}

std::int64_t UtcMilliseconds() {
    return std::chrono::floor<std::chrono::milliseconds>(Clock::UtcNow().time_since_epoch()).count();
}

}

// --- Creation and destruction ---

void Enemy::OnCreated() {
    _shooterGameService = ServiceLocator::TryGet<ShooterGameService>();
    _playerService = ServiceLocator::TryGet<Player::PlayerService>();
    _connectionController = ServiceLocator::TryGet<Connection::ConnectionController>();
    if (_connectionController)
        _connectionController->ServerChanged().Subscribe(this, [this](const auto&) { _disconnected = true; });
    _agent->_speed = _config->_aggroSpeed;
    _agent->_acceleration = _config->_aggroAcceleration;
    _agent->SetEnabled(false);
}

// A zombie that is already down stays silent. If Wander has started the sound before,
// StartIdleSound leaves it running.
void Enemy::OnStarted() {
    _animatorController->SetupReceiver(_animationReceiver->Node());
    if (!IsDown())
        _clips.StartIdleSound();
}

void Enemy::OnDestroyed() {
    _clips.StopIdleSound();
}

void Enemy::Initialize(Entities::EntityActor& actor) {
    _id = actor.Id();
    _enemyStatusComponent = actor.GetComponent<EnemyStatusComponent>();
    _enemyRouteComponent = actor.GetComponent<EnemyRouteComponent>();
    _transformComponent = actor.GetComponent<TransformComponent>();
    // The position comes with the route. Until then the zombie waits far below the ground, where it can
    // neither notice players nor be seen.
    Transform().SetPosition({0, -100, 0});
    // The values that the components already hold are applied by hand, and the subscriptions then
    // cover later changes. On a wandering zombie the status finds no route yet, so SetRoute places
    // it once the route is known.
    OnStatusChanged(_enemyStatusComponent->CurrentStatus());
    OnCoordinatesChanged(_enemyRouteComponent->Coordinates());
    _enemyStatusComponent->StatusChanged().Subscribe(this, &Enemy::OnStatusChanged);
    _enemyRouteComponent->CoordinatesChanged().Subscribe(this, &Enemy::OnCoordinatesChanged);
    _transformComponent->AnythingChanged().Subscribe(this, &Enemy::OnTransformChanged);
    _transformComponent->InitialState().Subscribe(this, &Enemy::OnTransformChanged);
}

// Returns a reference, so the empty result has to be static to outlive the call.
const Ref<Player::LocalPlayerController>& Enemy::LocalPlayer() const {
    static const Ref<Player::LocalPlayerController> none;
    return _playerService ? _playerService->TryGetLocalPlayer() : none;
}

// Needs a local player. OnFrame and AnimationAttack check for one before they get here.
Vector3 Enemy::PlayerPosition() const {
    return LocalPlayer()->Root()->Transform().Position();
}

bool Enemy::IsControlledHere() const {
    return LocalPlayer() && _controlledBy == LocalPlayer()->Entity()->Id();
}

// A zombie that nobody controls also counts as remote controlled, because an empty _controlledBy
// differs from the local player's id. Without a local player, both this and IsControlledHere are
// false.
bool Enemy::IsRemoteControlled() const {
    return LocalPlayer() && !IsControlledHere();
}

// Ignores height: (0, 5, 0) and (3, 0, 4) are 5 apart.
double Enemy::HorizontalDistance(const Vector3& a, const Vector3& b) {
    return std::hypot(static_cast<double>(a.x) - static_cast<double>(b.x),
        static_cast<double>(a.z) - static_cast<double>(b.z));
}

// --- Updates from the server ---

void Enemy::OnStatusChanged(const Status& status) {
    // Must come before the mode is handled, since FollowIntoChase asks who controls the zombie.
    _controlledBy = status.ControlledBy;
    if (status.Mode != _modeInternal) {
        // Other modes from the server are passed over. Aggro can't raise a zombie that is down;
        // only Wandering does.
        if (status.Mode == Mode::Wandering)
            Wander();
        else if (status.Mode == Mode::Death)
            LieDown();
        else if (status.Mode == Mode::Aggro && !IsDown())
            FollowIntoChase();
    }
    // An empty _health differs from every number, so the first report gets through.
    if (status.Health != _health)
        OnHealthChanged(status.Health);
}

void Enemy::OnHealthChanged(double health) {
    const std::optional<double> former = _health;
    // With a maximum of 100 and 40 left here, a report of 70 is a late one and is dropped, 30 is
    // damage of 10, and 100 is accepted as a refill.
    const bool isHurt = former && *former > 0 && health < *former;
    // Late reports of hits that this client has already counted are ignored.
    if (former && !isHurt && health < static_cast<double>(_config->_maxHealth))
        return;
    _health = std::max(health, 0.0);
    ShowHealth();
    if (!isHurt)
        return;
    if (_health <= 0)
        LieDown();
    else
        Flinch(std::floor(*former - health));
    _bloodParticleModule->DisplayRandomBlood(LifeToken());
}

// If the zombie is controlled here, the damage only adds to the stagger, within its limit, and
// OnLate starts the clip. Otherwise the limit isn't asked for and the clip starts at once.
void Enemy::Flinch(double damage) {
    if (!IsRemoteControlled()) {
        if (_stagger.CanGrow(*_config))
            _stagger.Add(damage, *_config);
        return;
    }
    _healthBar->Show();
    _stagger.Add(damage, *_config);
    if (_stagger.Seconds() > 0)
        _clips.SetHit(_stagger.Seconds());
}

// Takes the coordinates by value, because the coroutine may go on after the caller's reference has
// ended. A timestamp of 0 leaves the walk as it is.
Task<> Enemy::SetRoute(RouteCoordinates coordinates) {
    if (coordinates.Timestamp == 0)
        co_return;
    const std::int64_t offset = co_await _shooterGameService->GetTimeOffset();
    // The zombie may have got another route meanwhile.
    if (IsDestroyed() || coordinates != _enemyRouteComponent->Coordinates())
        co_return;
    // Has to be read before the walk gets the route, after which the answer would be lost.
    const bool isFirst = !_walk.HasRoute();
    // Subtracting the offset turns device time into server time: with a device 200 ms ahead, 10200
    // becomes 10000.
    _walk.SetRoute(
        _shooterGameService->GetRoute(coordinates.Id), coordinates.Timestamp, UtcMilliseconds() - offset);
    // The server doesn't send the position of a zombie that was chasing or dead before the player joined, so
    // it starts on its route.
    if (isFirst)
        _movement.PutAt(PositionOnRoute());
}

// --- Modes ---

bool Enemy::IsDown() const {
    return _modeInternal == Mode::Death || _modeInternal == Mode::Respawning;
}

void Enemy::SetMode(Mode mode) {
    _modeInternal = mode;
    if (_zombieMode)
        _zombieMode->SetText(NameOf(mode));
}

// Also ends death: SetWalk enables the colliders that SetDeath has disabled. Without a route the
// zombie isn't placed here; SetRoute does that later.
void Enemy::Wander() {
    SetMode(Mode::Wandering);
    _movement.LeaveGround();
    _healthBar->Hide();
    _clips.SetWalk(true);
    _clips.StartIdleSound();
    if (_walk.HasRoute())
        _movement.PutAt(PositionOnRoute());
}

// The server knows no attacks, only the chase. If the zombie chases the local player, it may be attacking
// him, which the running clip must not interrupt.
void Enemy::FollowIntoChase() {
    if (_modeInternal != Mode::Attack || !IsControlledHere())
        _clips.SetRun();
    SetMode(Mode::Aggro);
}

// Takes control only if nobody has it, and the next status from the server overwrites that. If
// another player has control, Chase runs towards him instead. The running clip is left to the
// callers and to Chase.
void Enemy::BeginChase() {
    if (!_controlledBy)
        _controlledBy = LocalPlayer()->Entity()->Id();
    _clips.PlaySound(_agroSound);
    SetMode(Mode::Aggro);
}

void Enemy::Die() {
    _timeToRespawn = _config->_respawnCooldown;
    Fall(Mode::Death);
    _shooterGameService->EnemyKilled(_id, _enemyStatusComponent->CurrentStatus().Type);
}

// Uses Respawning rather than Death, because OnFrame counts down to EnemyRespawned only in Death.
// So only the client whose player made the kill reports it. A zombie that is already down keeps
// its mode and its countdown.
void Enemy::LieDown() {
    if (!IsDown())
        Fall(Mode::Respawning);
}

void Enemy::Fall(Mode mode) {
    SetMode(mode);
    _stagger = {};
    _movement.LeaveGround();
    _healthBar->Hide();
    _clips.StopIdleSound();
    _clips.SetDeath();
}

// Needs a known health. OnHealthChanged sets it just before, and ReceiveHit returns early without
// it.
void Enemy::ShowHealth() const {
    _healthBar->SetHealth(static_cast<float>(*_health) / _config->_maxHealth);
}

// --- Hits by the local player ---

void Enemy::ReceiveHit(float, int damage, const Vector3& contactPoint, HitboxType hitboxType) {
    const Handle<ShooterGameController> round = _shooterGameService->ShooterGameController();
    if (_disconnected || !round || !round->CanStart())
        return;
    // Comes before the check for a fallen zombie, so hitting one that is down starts a round too.
    if (!round->IsGameRunning())
        _shooterGameService->StartGameConfirmation();
    if (IsDown() || !_health)
        return;
    // Doubled before sending, so the server gets the full damage: 15 on the head is sent as 30.
    if (hitboxType == HitboxType::Head) {
        _criticalParticleModule->SpawnParticleForPosition(contactPoint, LifeToken());
        damage *= 2;
    }
    Feature().SendHitMessage(_id, damage);
    // Lowered without waiting for the server. A status that then reports the same value changes
    // nothing.
    _health = std::max(*_health - damage, 0.0);
    if (_health > 0) {
        if (_stagger.CanGrow(*_config))
            _stagger.Add(damage, *_config);
        ShowHealth();
        _healthBar->Show();
        // A hit interrupts an attack but not the chase.
        if (_modeInternal == Mode::Attack)
            SetMode(Mode::Aggro);
        else if (_modeInternal != Mode::Aggro)
            BeginChase();
    } else {
        Die();
    }
    _clips.PlaySound(_hitSound);
    _bloodParticleModule->SpawnParticleForPosition(contactPoint, LifeToken());
}

// Runs after all hits of the frame.
void Enemy::OnLate() {
    if (_disconnected || !_stagger.Begin(*_config))
        return;
    // A wandering zombie keeps to its route, from which the agent would hold it back.
    if (_modeInternal != Mode::Wandering)
        _movement.Stop();
    _clips.SetHit(_stagger.Seconds());
}

// --- Each frame ---

void Enemy::OnFrame() {
    if (_disconnected || !LocalPlayer())
        return;
    const float time = Clock::FrameDuration();
    // Runs down in every mode, so leaving an attack and returning to it doesn't shorten the
    // cooldown.
    _timeToNextAttack = std::max(_timeToNextAttack - time, 0.0f);
    _stagger.Pass(time);
    switch (_modeInternal) {
    case Mode::Wandering:
        // NoticePlayer goes first, since a zombie that has just begun to chase must not be put
        // back on its route.
        if (!NoticePlayer() && _walk.HasRoute())
            WalkRoute();
        break;
    case Mode::Aggro:
        Chase();
        break;
    case Mode::Attack:
        Attack();
        break;
    case Mode::Death:
        _timeToRespawn -= time;
        if (_timeToRespawn <= 0) {
            // Leaving Death stops the countdown, so the report is sent once. The zombie then lies
            // there until the server announces Wandering.
            SetMode(Mode::Respawning);
            _shooterGameService->EnemyRespawned(_id);
        }
        break;
    default:
        break;
    }
}

bool Enemy::NoticePlayer() {
    const Handle<ShooterGameController>& round = _shooterGameService->ShooterGameController();
    if (!round || !round->IsGameRunning() ||
        Distance(PlayerPosition(), Transform().Position()) >= _config->_aggroDistance)
        return false;
    BeginChase();
    _clips.SetRun();
    // Sent only when the zombie notices the player by itself. A chase begun by a hit sends just
    // the hit message.
    Feature().SendAggroStart(_id);
    return true;
}

void Enemy::WalkRoute() {
    const Vector3 position = PositionOnRoute();
    // Turns before moving, because afterwards the difference would be zero and give no direction.
    _movement.TurnTo(position - Transform().Position());
    Transform().SetPosition(position);
}

// A staggered zombie doesn't run: it turns to the local player if controlled here, and gets no
// order otherwise. It also gets none when the controlling player isn't found or the local player
// has no health left.
void Enemy::Chase() {
    if (!_controlledBy)
        return;
    if (!IsControlledHere()) {
        const auto player = _playerService->GetRemotePlayerByEntityId(*_controlledBy);
        if (player && !_stagger.IsStaggered())
            _movement.RunTo(player->Root()->Transform().Position());
        return;
    }
    if (LocalPlayer()->PlayerHealthModule()->CurrentHealthPercent() <= 0)
        return;
    const Vector3 target = PlayerPosition();
    if (_stagger.IsStaggered()) {
        _movement.TurnTo(target - Transform().Position());
    } else if (HorizontalDistance(target, Transform().Position()) <
               static_cast<double>(_config->_attackDistance)) {
        SetMode(Mode::Attack);
        _movement.Stop();
    } else {
        _movement.RunTo(target);
        _clips.SetRun();
    }
}

// A begun attack lasts for its whole cooldown. With a cooldown of 2 seconds, a player who steps
// away after 0.5 is still faced for 1.5 more before the chase resumes. The clip starts here, but
// the damage comes from AnimationAttack.
void Enemy::Attack() {
    const Vector3 offset = PlayerPosition() - Transform().Position();
    const bool isNear =
        HorizontalDistance(offset, Vector3(0)) < static_cast<double>(_config->_attackDistance);
    if (_timeToNextAttack <= 0 && !isNear) {
        BeginChase();
        return;
    }
    if (_timeToNextAttack <= 0) {
        _timeToNextAttack = _config->_attackCooldown;
        _clips.SetAttack();
    }
    _movement.TurnTo(offset);
}

// Measures again when the blow lands, so a player who has moved out of _attackRange is spared.
// Each client hurts only its own player, whoever controls the zombie.
void Enemy::AnimationAttack() {
    if (_disconnected || !LocalPlayer() ||
        HorizontalDistance(PlayerPosition(), Transform().Position()) >=
            static_cast<double>(_config->_attackRange))
        return;
    LocalPlayer()->PlayerHealthModule()->ReceiveHit(_config->_damage, _id, Transform().Position());
}

// --- Position ---

void Enemy::OnPhysicsStep() {
    const double now = Clock::RealTime();
    if (_disconnected || _modeInternal != Mode::Aggro || !IsControlledHere() ||
        now - _lastPositionUpdateTime < RemoteInterpolator::MinimumSequenceInterval(Clock::StepLength()))
        return;
    _lastPositionUpdateTime = now;
    _broadcast.Sample(*this, *_transformComponent, Transform(), RemoteInterpolator::CalculateSequence(now));
}

// The source tells the directions apart. This object means a sample from OnPhysicsStep, which goes
// to the server; another source moves the zombie, unless it is controlled here, where the local
// position counts.
void Enemy::OnTransformChanged(const Counted& source) {
    if (_modeInternal != Mode::Aggro)
        return;
    if (&source == this)
        Feature().SendEnemyState(_id, *_transformComponent);
    else if (!IsControlledHere())
        _remoteSnapper->SetTransform(
            _transformComponent->Position(), FromEuler(_transformComponent->RotationEuler()));
}

const Server::EnemyShooterFeature& Enemy::Feature() const {
    return *_connectionController->Connection()->ShooterFeature;
}

}
