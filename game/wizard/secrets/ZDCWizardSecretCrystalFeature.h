#pragma once
#include <string_view>
#include <vector>
#include "engine/core/math/Vec2.h"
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
    /// Only the two names are saved: after a load the socket tells again what lies in it.
    struct Receipt {
        bool scrollWasFound = false, crystalWasFound = false;
        CrystalNames crystal{};
        ScrollNames scroll{};
        Ref<ZDDraggableObject> crystalDraggable, scrollDraggable;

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

    ScrollCrystalFound CheckIfSomethingWasFound(std::string_view text, ZDDraggableObject* draggable, bool isReceived);
    const Receipt* GetActiveReceipt() const;  // the first that is complete

protected:
    void Start() override;

private:
    std::vector<Ref<ZDDraggableObject>> draggables;  // the scrolls

    void GetAllScrolls();
    void Scroll_OnPointerDown(Object* sender, Vec2 position);
    void Scroll_OnPointerUp(Object* sender, Vec2 position);
    void CrystalSocket_OnReceivedObject(Object* socket, ZDDraggableObject* draggable);
    void CrystalSocket_OnRemovedObject(Object* socket, ZDDraggableObject* draggable);
    Routine GenerateCrystal();

    static void Describe(TypeBuilder<ZDCWizardSecretCrystalFeature>& type);
    friend TypeAccess;
};
