#include "Options.h"

#include "engine/core/Error.h"
#include "engine/values/Text.h"

const char* const Help =
    R"(./play [--phone] [--players N] [--frames N] [--screenshot FILE] [--scene NAME] [LINK]

  --phone            play as a phone: the mouse is a finger
  --players N        meet N others, who play by themselves (5 if you don't say)
  --frames N         run N frames of 1/60 s without a window and without pauses, then end;
                     with --players, they count from the moment when you are in the world
  --screenshot FILE  save the last frame as a PNG picture
  --scene NAME       open a scene of its own instead: "animations" shows how avatars move,
                     "thumbnails" writes pictures of all items, "ads" and "no-ads" try the ads,
                     "zombies" fills a meadow with sleepwalkers
  LINK               a link into the game, as in ql-zimbary:///sign-out

Without a display, the game plays a short visit by itself and leaves pictures of it.
)";

Options ParseOptions(const std::vector<std::string>& arguments) {
    Options options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        const auto value = [&]() -> const std::string& {
            if (i + 1 == arguments.size())
                throw Engine::Error(name + " needs a value; see --help.");
            return arguments[++i];
        };
        if (name == "--help" || name == "-h") {
            options.IsHelpWanted = true;
        } else if (name == "--phone") {
            options.IsPhone = true;
        } else if (name == "--players") {
            const std::optional<int> players = Engine::TryParse<int>(value());
            if (!players || *players < 0)
                throw Engine::Error("--players needs a number from 0 on.");
            options.Players = *players;
        } else if (name == "--frames") {
            options.Frames = Engine::TryParse<int>(value());
            if (!options.Frames || *options.Frames < 1)
                throw Engine::Error("--frames needs a number from 1 on.");
        } else if (name == "--screenshot") {
            options.Screenshot = value();
        } else if (name == "--scene") {
            options.Scene = value();
        } else if (Engine::ToLower(name).starts_with("ql-zimbary:")) {
            options.Link = name;
        } else {
            throw Engine::Error("There is no option " + name + "; see --help.");
        }
    }
    return options;
}
