#pragma once

class ZDDraggableObject;

/// Fills `startSocket`, where it is still to be found, by where the thing is now. True when that is a socket.
bool FindStartSocket(ZDDraggableObject& thing);
