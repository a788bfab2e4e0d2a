#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class LoadGame;

/// Something to be done in the loading scene before the next location loads.
class PrepareLoadGameBase : public Component {
public:
    virtual Task<> PrepareAsync(Ref<LoadGame> loadGame) = 0;

private:
    static void Describe(TypeBuilder<PrepareLoadGameBase>& type);
    friend TypeAccess;
};
