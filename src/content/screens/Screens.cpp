#include "content/screens/Screens.h"

#include "content/dressing/DressingRoom.h"
#include "content/hud/Hud.h"
#include "content/hud/Minimap.h"
#include "content/toolkit/Popups.h"
#include "engine/ui/Widgets.h"
#include "ui/screenflow/NewInputSystemEscapeKeyBehaviour.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::ScreenFlow;
using Quenlow::Zimbary::Gameplay::Main::ScreenRegistry;

namespace {

void ConfigureManager(ScreenManagerConfig& config) {
    config.Screens = {
        AssetOf(ConfigureConnection), AssetOf(ConfigureChooseTheme), AssetOf(ConfigureLoading),
        AssetOf(ConfigureTermsAndPrivacy), AssetOf(ConfigureAvatarCreation), AssetOf(ConfigureWardrobe),
