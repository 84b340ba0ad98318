#pragma once

#include "localserver/ContentServer.h"

namespace LocalServer {

// Offers tables of the source "main" that are newer than those built into the game.
void PublishTexts(ContentServer& server);

}
