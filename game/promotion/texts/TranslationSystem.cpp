#include "game/promotion/texts/TranslationSystem.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/Assets.h"
#include "game/promotion/texts/Translator.h"
#include "game/runtime/texts/TranslationManager.h"

std::string TranslationSystem::Language() {
    const std::string& chosen = TranslationManager::SelectedLanguage;
    return chosen.empty() ? Device::Current().language : chosen;
}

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
