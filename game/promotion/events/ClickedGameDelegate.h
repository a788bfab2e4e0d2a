#pragma once
#include "engine/core/Event.h"
#include "game/promotion/data/ResolvedGameInfo.h"
#include "game/promotion/events/Customizer.h"

/// The event by which a banner tells of a tap on a game.
using ClickedGameDelegate = Event<GamesGroup::Pointer, const ResolvedGameInfo&, const Customizer&>;
