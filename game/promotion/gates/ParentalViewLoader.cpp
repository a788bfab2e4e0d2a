#include "game/promotion/gates/ParentalViewLoader.h"
#include "engine/core/TypeBuilder.h"
#include "game/promotion/blueprints/BlueprintProvider.h"
#include "game/promotion/client/FileClientCore.h"
#include "game/promotion/events/ScriptableCrossPromoEvents.h"
#include "game/promotion/gates/ParentalViewSystem.h"

std::shared_ptr<ParentalViewSystem> ParentalViewLoader::System() {
    if (!_system) _system = std::make_shared<ParentalViewSystem>(_blueprintProvider, _fileClientCore->FileClient());
    return _system;
}

void ParentalViewLoader::Wake() {
    if (_crossPromoEvents) _crossPromoEvents->ParentalViewSystem = System();
}

void ParentalViewLoader::OnDestroyed() {
    if (_system) _system->Dispose(false);
}

void ParentalViewLoader::Describe(TypeBuilder<ParentalViewLoader>& type) {
    type.Name("Game", "ParentalViewLoader");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_fileClientCore", &ParentalViewLoader::_fileClientCore);
    type.Field("_blueprintProvider", &ParentalViewLoader::_blueprintProvider);
    type.Field("_crossPromoEvents", &ParentalViewLoader::_crossPromoEvents);
}
template struct Registered<ParentalViewLoader>;
