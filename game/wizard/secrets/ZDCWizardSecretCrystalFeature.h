#pragma once
#include <string_view>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/identifiers/RSceneObject.h"

class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// An altar that wakes a crystal when the scroll of its colour lies beside it, and uses the scroll up. Both are known
/// by the text of their `ZDEDataHolder`; a crystal's `bools` says that it was made already.
class ZDCWizardSecretCrystalFeature : public Component {
public:
    enum class ScrollNames : int32_t {
        scrollYellow_secretRoom,
        scrollPink_secretRoom,
        scrollGreen_secretRoom,
        scrollBlue_secretRoom
    };
    enum class CrystalNames : int32_t {
        crystalYellow_secretRoom,
        crystalPink_secretRoom,
        crystalGreen_secretRoom,
        crystalBlue_secretRoom
    };
    enum class ScrollCrystalFound : int32_t { scrollWasFound, crystalWasFound, noneWasFound };
    struct Receipt {
        CrystalNames crystal{};
        ScrollNames scroll{};

        bool IsScrollFound(std::string_view text) const;
        bool IsCrystalFound(std::string_view text) const;
        static void Describe(TypeBuilder<Receipt>& type);
    };

    RSceneObject scrollPink, scrollYellow, scrollBlue, scrollGreen;  // stored only
    Ref<SpriteRenderer> scrollShadow;                                // shown while a scroll is held
    Ref<ZDSocket> crystalSocket;
    std::vector<Receipt> receipts;
    Ref<ZDEInstantiateParticleSystem> psInst;
    Ref<AudioClip> createSound;

    ScrollCrystalFound CheckIfSomethingWasFound(std::string_view text) const;
    const Receipt* GetActiveReceipt() const;  // the first whose scroll and crystal both lie there

protected:
    void Start() override;
    void Update() override;

private:
    Ref<ZDDraggableObject> FindOnAltar(std::string_view text) const;
    void CrystalSocket_OnReceivedObject(Object* socket, ZDDraggableObject* draggable);
    void CrystalSocket_OnRemovedObject(Object* socket, ZDDraggableObject* draggable);
    Routine GenerateCrystal();

    static void Describe(TypeBuilder<ZDCWizardSecretCrystalFeature>& type);
    friend TypeAccess;
};
