#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Starts loading the promotion screens' texts as early as possible.
class TranslationPreloader : public Component {
protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<TranslationPreloader>& type);
    friend TypeAccess;
};
