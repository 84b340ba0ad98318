#include "content/night/Sleepwalkers.h"

#include "activities/shooter/enemies/Enemy.h"
#include "avatar/assembly/AssembledAvatar.h"
#include "content/avatar/Anatomy.h"
#include "content/avatar/Figure.h"
#include "content/hud/HealthBars.h"
#include "content/night/NightSounds.h"
#include "content/night/Sleepwalking.h"
#include "engine/core/Runtime.h"
#include "navigation/NavigationAgent.h"
#include "physics/CapsuleCollider.h"
#include "physics/SphereCollider.h"
#include "player/shooter/EnemyHitbox.h"
#include "world/entities/behaviours/EntityBehaviour.h"

namespace Content::Night {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Shooter::Enemy;
using AvatarAssembly::AssembledAvatar;
using Entities::Behaviours::EntityBehaviour;
using Shooter::HitboxType;

namespace {

// --- What they look like ---

struct Look {
    const char* Race;
    std::vector<std::pair<const char*, const char*>> Clothes;
    Color Skin;
};

const Look& Small() {
    static const Look look{"Pip",
        {{"Top", "PyjamaTop"}, {"Legs", "PyjamaLegs"}, {"Shoes", "Slippers"}, {"Back", "Pillow"}},
        {0.56f, 0.76f, 0.5f}};
    return look;
}

const Look& Tall() {
    static const Look look{"Adam",
        {{"Top", "PlumPyjamaTop"}, {"Legs", "PlumPyjamaLegs"}, {"Shoes", "Slippers"}, {"Back", "Pillow"},
            {"Hat", "Nightcap"}},
        {0.46f, 0.68f, 0.56f}};
    return look;
}

// The baked figures that all sleepwalkers of one look share.
struct Closet {
    struct Entry {
        Ref<BakedFigure> Figure;
        // The model while its figure is being assembled and baked.
        Handle<SceneNode> Model;
    };

    std::map<const Look*, Entry> Entries;
};

// Sets a sleepwalker's baked figure. The first sleepwalker of each look bakes it.
class Dresser final : public Component {
public:
    const Look* _look = nullptr;
    Handle<ZombieMeshAnimatorController> _clips;

    void OnFrame() override {
        Closet::Entry& entry = Part<Closet>().Entries[_look];
        if (entry.Figure) {
            _clips->SetFigure(entry.Figure);
            SetEnabled(false);
        } else if (!entry.Model) {
            entry.Model = AddModel();
        }
    }

private:
    Handle<SceneNode> AddModel() {
        SceneNode& model = Node().AddChild("Model");
        Avatar::BuildFigure(model);
        auto& avatar = model.Require<AssembledAvatar>();
        avatar._renderer->SetEnabled(false);
        avatar._renderer->OwnMaterial().SetColor(ShaderPropertyId("_SkinColor"), _look->Skin);
        for (const auto& [slot, recipe] : _look->Clothes)
            avatar.SetSlot(slot, recipe);
        avatar.ChangeRace(_look->Race);
        avatar.CharacterCreated().Subscribe(this, &Dresser::Bake);
        return model;
    }

    void Bake(AssembledAvatar& avatar) {
        const auto figure = Make<BakedFigure>();
        figure->Bake(avatar.Node(), SleepwalkingClips());
        Part<Closet>().Entries[_look].Figure = figure;
        Destroy(avatar.Node());
    }
};

// --- Hits ---

// The splash of a hit.
void BuildSplashes(SceneNode& node) {
    ParticleSettings& drops = node.Add<ParticleSystem>()._settings;
    drops.Duration = 0.3f;
    drops.IsLooping = false;
    drops.PlaysByItself = false;
    drops.Rate = 0;
    drops.Burst = 16;
    drops.StartLifetime = {0.3f, 0.6f};
    drops.StartSpeed = {1.6f, 4};
    drops.ConeAngle = 38;
    drops.StartSize = {0.05f, 0.13f};
    drops.StartColor = Color(0.78f, 0.93f, 1);
    drops.EndColor = Color(0.5f, 0.78f, 0.98f, 0.3f);
    drops.Gravity = 8;
}

// The larger splash of a hit on the head.
void BuildGreatSplashes(SceneNode& node) {
    BuildSplashes(node);
    ParticleSettings& drops = node.Require<ParticleSystem>()._settings;
    drops.Burst = 40;
    drops.StartSpeed = {2.4f, 5.5f};
    drops.ConeAngle = 60;
}

EnemyBloodParticleModule& AddSplashes(SceneNode& root, BuildFunction drops, float head) {
    auto& splashes = root.Add<EnemyBloodParticleModule>();
    splashes._greenBlood = TemplateOf<ParticleSystem>(drops);
    for (const Vector3& place : {Vector3(0, head, 0.2f), {0, head * 0.72f, 0.25f}, {-0.25f, head * 0.7f, 0},
             {0.25f, head * 0.7f, 0}, {0, head * 0.3f, 0.15f}, {0, head * 0.7f, -0.25f}}) {
        SceneNode& spot = root.AddChild("Splash");
        spot.Transform().SetLocalPosition(place);
        splashes._particleSpawnPosition.push_back(spot);
    }
    return splashes;
}

void AddHitbox(SceneNode& node, Enemy& enemy, HitboxType part) {
    auto& hitbox = node.Add<EnemyHitbox>();
    hitbox._enemy = enemy;
    hitbox._hitboxType = part;
}

void AddBody(SceneNode& root, Enemy& enemy, float head) {
    auto& body = root.Add<CapsuleCollider>();
    body.SetRadius(0.22f * head);
    body.SetHeight(head);
    body.SetCenter({0, head / 2, 0});
    AddHitbox(root, enemy, HitboxType::Body);
    // The head's collider sticks out of the body's, so that shots hit it first.
    SceneNode& node = root.AddChild("Head");
    node.Transform().SetLocalPosition({0, head, 0});
    auto& skull = node.Add<SphereCollider>();
    skull.SetRadius(0.2f * head);
    skull.SetTrigger(true);
    AddHitbox(node, enemy, HitboxType::Head);
}

// --- Strength: the health must match the server's values ---

void Configure(EnemyConfig& config) {
    config._maxHealth = 100;
    config._respawnCooldown = 10;
    config._linearSpeed = WalkingSpeed;
    config._aggroSpeed = RunningSpeed;
    // They chase only players who come near or hit them.
    config._aggroDistance = 5;
    config._damage = 7;
    config._attackCooldown = 2.5f;
    // A hit of the water pistol makes them stagger; one of the bubble blaster is too weak for that.
    config._damageWeightToStaggerSeconds = 0.015f;
    config._attackDistance = 1.6f;
    config._attackRange = 2.4f;
}

void ConfigureTall(EnemyConfig& config) {
    Configure(config);
    config._maxHealth = 300;
    config._damage = 12;
    config._aggroSpeed = 0.85f * RunningSpeed;
    config._runSpeedAdjust = 0.85f;
    config._damageWeightToStaggerSeconds = 0.013f;
}

// Builds a sleepwalker. `head` is the height of the head's middle.
Enemy& Build(SceneNode& root, const Look& look, float size, float head) {
    auto& enemy = root.Add<Enemy>();
    root.Add<EntityBehaviour>()._manualRegister = true;
    enemy._remoteSnapper = root.Add<MovementController::RemoteSnapper>();
    auto& agent = root.Add<NavigationAgent>();
    agent._radius = 0.35f;
    agent._height = head + 0.3f;
    enemy._agent = agent;

    SceneNode& figure = root.AddChild("Figure");
    figure.Transform().SetLocalScale(Vector3(size));
    auto& clips = figure.Add<ZombieMeshAnimatorController>();
    clips._shaderMeshAnimator = figure.Add<Quenlow::Zimbary::Gameplay::Avatar::QLVertexAnimator>();
    enemy._animatorController = clips;
    auto& dresser = figure.Add<Dresser>();
    dresser._look = &look;
    dresser._clips = clips;
    auto& receiver = figure.Add<EnemyAnimationReceiver>();
    receiver._enemy = enemy;
    enemy._animationReceiver = receiver;

    AddBody(root, enemy, head);
    enemy._healthBar = AddHealthBar(root, head + 0.6f);
    enemy._bloodParticleModule = AddSplashes(root, BuildSplashes, head);
    enemy._criticalParticleModule = AddSplashes(root, BuildGreatSplashes, head);
    enemy._idleSound = Ref(&AssetOf(BuildMumbling));
    enemy._agroSound = Ref(&AssetOf(BuildHuh));
    enemy._attackSound = Ref(&AssetOf(BuildThump));
    enemy._hitSound = Ref(&AssetOf(BuildWetSlap));
    enemy._deathSound = Ref(&AssetOf(BuildYawn));
    return enemy;
}

}

void BuildSleepwalker(SceneNode& root) {
    root.SetName("Sleepwalker");
    Build(root, Small(), Avatar::FigureScale, 1.22f)._config = AssetOf(Configure);
}

void BuildTallSleepwalker(SceneNode& root) {
    root.SetName("Tall sleepwalker");
    Build(root, Tall(), 1.2f * Avatar::FigureScale, 1.66f)._config = AssetOf(ConfigureTall);
}

}
