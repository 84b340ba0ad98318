#include "engine/device/Links.h"

#include "engine/core/Log.h"
#include "engine/values/Text.h"

#include <array>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Engine {

namespace {

bool IsWebAddress(std::string_view address) {
    const std::string start = ToLower(address.substr(0, address.find("://")));
    return start == "http" || start == "https";
}

// The address is an argument of its own: no shell ever reads it. The browser belongs to a session of its own,
// and lives on after the game.
void OpenInSystemBrowser(const std::string& address) {
    std::string copy = address;
    std::array<std::string, 3> command = {"setsid", "--fork", "xdg-open"};
    const std::array<char*, 5> arguments = {
        command[0].data(), command[1].data(), command[2].data(), copy.data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, "setsid", nullptr, nullptr, arguments.data(), environ) != 0) {
        Log::Warning("No browser can be started.");
        return;
    }
    waitpid(process, nullptr, 0);
}

}

Links::Links()
    : _browser(&OpenInSystemBrowser) {}

void Links::OpenWebPage(const std::string& address) {
    if (!IsWebAddress(address))
        throw ArgumentError("address", "Only web pages can be opened.");
    _browser(address);
}

}
