#pragma once

// Makes and registers the services that the game finds by type, and starts its music. To be called once the
// engine runs, before the first scene is loaded.
void StartServices();
