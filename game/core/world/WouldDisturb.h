#pragma once

/// Asked by what covers the game or leaves its scene unasked: it would take what fingers hold, or break off a game, a
/// flight or a ride.
bool WouldDisturb();
