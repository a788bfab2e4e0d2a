#pragma once
#include <vector>
#include "game/characters/CharacterTypes.h"
#include "game/characters/pets/PetBodyType.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDEPetController;
class ZDEPetMannequin;

/// A hat, collar, coat, pair of glasses or set of shoes for pets. Loose or held it is folded; on a pet or pet
/// mannequin it shows the look made for that kind and posture. A sleeper keeps on what it stood in, but for its collar.
/// It refuses the kinds that it has no look for. Held over a wearer it turns pale, and a copy shows how it would look
/// there.
class ZDEPetWearable : public ZDInteractive {
public:
    struct PetWearableVariants {
        PetBodyType petType{};
        Ref<SceneObject> wearableStand, wearableSit;  // one object may serve both, and several kinds

        static void Describe(TypeBuilder<PetWearableVariants>& type);
    };

    static Event<ZDEPetWearable*> ShouldSendAnalyticsEvent;  // the player has put an outfit on a pet

    ZDSocketTag type;  // for designers only
    Ref<SceneObject> folded;
    std::vector<PetWearableVariants> worn;

    void UpdateLook(bool doPhysics);  // `doPhysics`: draw order and colliders too
    void UpdateLookToFolded();
    bool CheckBodyTypeAndState(PetBodyType bodyType, CharState state) const;  // that is the look to show
    bool CheckBodyType(PetBodyType bodyType) const;                           // only while a pet wears it
    bool CheckState(CharState state) const;                                   // only while a pet wears it
    bool ShouldIgnoreSocket(ZDSocket* socket);
    void OnStateChanged(CharState state);
    void StartFadeIn();
    void StartFadeOut();

protected:
    void Wake() override;
    void OnEnabled() override;
    void Start() override;
    void OnDisabled() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDDraggableObject> draggable;
    Ref<ZDEPetController> pet;  // wears it, or its preview
    Ref<ZDEPetMannequin> manequin;
    std::vector<Ref<SpriteRenderer>> originalRenderers;  // of what the preview hides
    Ref<ZDEPetWearable> preview;
    Ref<ZDSocket> previewSocket;
    bool isPale = false;  // from the start of a preview to its end

    bool FindWearer(const Component& part);
    void ForgetWearer();
    void WearIn(ZDSocket& socket);
    void EndPreview();
    Ref<SceneObject> CurrentLook() const;
    void ShowOnly(const SceneObject* look);
    void RefitColliders();
    void LeaveFaceFree();
    Routine YFadeIn();
    Routine YFadeOut();

    static void Describe(TypeBuilder<ZDEPetWearable>& type);
    friend TypeAccess;
};
