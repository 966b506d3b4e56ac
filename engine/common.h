#pragma once
// What nearly every file includes: compiled once for all (CMakeLists.txt). Nobody needs to include this; whatever changes
// here compiles everything anew, so only what does so anyway belongs in it.
#include "engine/templates/template.h"
#include "engine/tree/runtime.h"
#include "engine/ui/screens.h"
#include <deque>
#include <filesystem>
#include <map>
#include <set>
