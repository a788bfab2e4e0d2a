#pragma once
#include <optional>
#include "game/promotion/banners/VariantLoader.h"
#include "game/promotion/placements/BannerHandlerBehaviour.h"

class ParentalViewLoader;

/// Puts the corner banner into a scene, in the look that the configuration asks for.
class CrossPromoCornerBannerHandlerBehaviour : public BannerHandlerBehaviour {
public:
    Ref<FileClientCore> _fileClientCore;
    Ref<CrossPromoCoreBehaviour> _crossPromoCoreBehaviour;
    Ref<ScriptableCrossPromoEvents> _crossPromoEvents;
    Ref<BlueprintVariantsScriptable> _blueprintVariants;
    std::string _cornerVariantPropertyKey = "corner_variant";
    Ref<ParentalViewLoader> _parentalViewLoader;

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    std::optional<VariantLoader> _loader;

    static void Describe(TypeBuilder<CrossPromoCornerBannerHandlerBehaviour>& type);
    friend TypeAccess;
};
