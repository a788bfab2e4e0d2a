#include "game/promotion/TranslationSystem.h"
#include <utility>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Assets.h"
#include "game/promotion/Translator.h"

Ref<TranslationSystem> TranslationSystem::Instance() {
    static TranslationSystem* instance = nullptr;
    if (!instance) {
        auto translator = Assets::Load<::Translator>("Translator");
        if (!translator) {
            Log::Error("Could not find a scriptable of type translator with name Translator in Resources");
            return nullptr;
        }
        instance = new TranslationSystem;
        instance->Translator = translator;
    }
    return instance;
}
