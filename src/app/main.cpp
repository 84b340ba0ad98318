#include "Play.h"

#include <cstdio>
#include <exception>

int main(int count, char** arguments) {
    try {
        const Options options = ParseOptions({arguments + 1, arguments + count});
        if (options.IsHelpWanted)
            std::fputs(Help, stdout);
        else if (options.Frames)
            PlayFrames(options);
        else if (!PlayLive(options))
            PlayVisit(options);
        return 0;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 1;
    }
}
