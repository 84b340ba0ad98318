#include <cstdio>
#include <string_view>

int main(int count, char** arguments) {
    if (count > 1 && std::string_view(arguments[1]) == "--help") {
        std::puts("./play [--help]");
        return 0;
    }
    return 0;
}
