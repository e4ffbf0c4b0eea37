// Runs the game.
#include "engine/log.h"

int main() { engine::log("nothing to run yet"); }
