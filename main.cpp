/*
 * Passes the arguments, without the program's name, to runCommandLine.
 */
#include "game/tools/command_line.h"

int main(int argc, char** argv) { return Game::runCommandLine({argv + 1, argv + argc}); }
