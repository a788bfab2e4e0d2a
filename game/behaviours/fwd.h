#pragma once
#include "game/core/fwd.h"

class ZDESpawnerContentDisplay;
