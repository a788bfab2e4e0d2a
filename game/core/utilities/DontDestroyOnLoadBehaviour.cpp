#include "game/core/utilities/DontDestroyOnLoadBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scenes.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/CustomScript.h"
#include "game/core/utilities/TranslationPreloader.h"
#include "game/promotion/texts/Translator.h"

void DontDestroyOnLoadBehaviour::Wake() { Scenes::Preserve(Owner()); }
void DontDestroyOnLoadBehaviour::Describe(TypeBuilder<DontDestroyOnLoadBehaviour>& type) {
    type.Name("Game", "DontDestroyOnLoadBehaviour");
    type.Base<Component>();
}
template struct Registered<DontDestroyOnLoadBehaviour>;
