#pragma once

#include "localserver/ContentServer.h"

namespace LocalServer {

// Publishes text tables for the source "main" that are newer than those built into the game.
void PublishTexts(ContentServer& server);

}
