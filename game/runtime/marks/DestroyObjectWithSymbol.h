#pragma once
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Tells the build which objects to leave out, depending on its symbols. Does nothing in the game.
class DestroyObjectWithSymbol : public Component {
public:
    enum class SymbolAction : int32_t { DestroyWhenInvalid, DestroyWhenValid };

private:
    SymbolAction _action{};
    std::vector<Ref<Object>> _toDestroy;
    std::vector<std::string> _defineConstraints;

    static void Describe(TypeBuilder<DestroyObjectWithSymbol>& type);
    friend TypeAccess;
};
