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

// The address is passed as an argument of its own, so no shell interprets it. The browser runs in its own
// session and stays open after the game ends.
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
