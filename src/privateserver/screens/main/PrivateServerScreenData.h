#pragma once

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen::Data {

// The argument of the screen of private servers.
struct PrivateServerScreenData {};

}
