#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Does nothing. It is known so that an object that carries one loads without complaint.
class TrackMouseMovement : public Component {
    static void Describe(TypeBuilder<TrackMouseMovement>& type);
    friend TypeAccess;
};
