#pragma once

/// Asked by what covers the game or leaves its scene unasked: it would take what fingers hold, break off a game, a
/// flight or a ride, or come over a film.
bool WouldDisturb();
