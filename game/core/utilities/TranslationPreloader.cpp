#include "game/core/utilities/TranslationPreloader.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/CustomScript.h"
#include "game/core/utilities/DontDestroyOnLoadBehaviour.h"
#include "game/promotion/TranslationSystem.h"
#include "game/promotion/Translator.h"

void TranslationPreloader::Wake() {
    if (auto system = TranslationSystem::Instance(); system && system->Translator)
        system->Translator->PreloadLanguageAsync(Device::Current().language);
}
void TranslationPreloader::Describe(TypeBuilder<TranslationPreloader>& type) {
    type.Name("Game", "TranslationPreloader");
    type.Base<Component>();
}
template struct Registered<TranslationPreloader>;
