#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class BlueprintProvider;
class FileClientCore;
class ParentalViewSystem;
class ScriptableCrossPromoEvents;

/// Holds a scene's `ParentalViewSystem`, for all who lead out of the app.
class ParentalViewLoader : public Component {
public:
    Ref<FileClientCore> _fileClientCore;
    Ref<BlueprintProvider> _blueprintProvider;
    Ref<ScriptableCrossPromoEvents> _crossPromoEvents;  // may be none

    std::shared_ptr<ParentalViewSystem> System();

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    std::shared_ptr<ParentalViewSystem> _system;

    static void Describe(TypeBuilder<ParentalViewLoader>& type);
    friend TypeAccess;
};
