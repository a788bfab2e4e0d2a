#pragma once
#include <string_view>
#include "game/characters/wearables/Previews.h"
#include "game/core/objects/ZDInteractive.h"

class ZDECharacterController;
class ZDECharacterMannequin;
class ZDEClothing;
class ZDEStackable;

/// Base of what dolls and mannequins wear, shoes apart. Held over the socket of its kind it turns pale and
/// shows a preview there; let go, it is worn. Being worn is not saved: after a load the socket receives it again.
class ZDEClothItem : public ZDInteractive {
public:
    enum class ClothType : int32_t {
        NONE = 0,
        SHOE = 1,
        CLOTH = 2,
        WIG = 4,
        HAT = 8,
        NECK = 16,
        MASK = 32,
        GLOVE = 64,
        GLASSES = 128,
        ACCESORY = 256
    };
    enum class BaseClothState : int32_t { NORMAL, FOLDED, HANGED };

    /// The pictures of something that looks different when worn, lying about and hanging.
    struct Looks {
        Ref<Sprite> normal, folded, hanged;

        Ref<Sprite> For(BaseClothState state) const;
        static void Describe(TypeBuilder<Looks>& type);
    };

    ClothType type = ClothType::NONE;
    BaseClothState dragState = BaseClothState::HANGED;  // how masks and neck things look while held
    bool overrideSocketTagCheck = false;                // previews in sockets of any kind

    bool CheckSocket(std::string_view socketPath) const;  // whether it is worn in sockets of that type
    bool ShouldIgnoreSocket(ZDSocket* socket);            // a pile of clothes goes into none

    virtual void GeneratePreview(ZDSocket* socket);
    virtual void ActAsPreview(ZDSocket* socket, bool active);  // looks worn there without being received
    void ClearSocketOfPreviews(ZDSocket* socket);
    void ActivateOriginalRenderers();

    // Both fades end all other routines of the wearable.
    void StartFadeOut();
    void StartFadeIn();
    void SetFullOpaque();

    void RemovedFromSocket(Object* sender, ZDDraggableObject* draggable);

    Ref<ZDEStackable> Stackable();
    Ref<ZDDraggableObject> DraggableObject() const { return draggableObject; }
    void SetDraggableObject(ZDDraggableObject* draggable);
    Ref<SpriteRenderer> GetSpriteRenderer() const { return spriteRenderer; }
    void SetSpriteRenderer(SpriteRenderer* renderer);

protected:
    Ref<ZDEClothItem> temporaryCloth;  // the preview
    Ref<ZDECharacterController> currentCharacter;
    Ref<ZDECharacterMannequin> currentMannequin;
    Ref<ZDDraggableObject> draggableObject;
    Previews::Renderers originalRenderers;  // of what the preview hides
    Ref<ZDEClothing> cloth;                 // of the same object
    Ref<SpriteRenderer> spriteRenderer;

    void Wake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

    void TurnPaleOver(ZDSocket* socket);
    virtual void ShowOccupantThatLeft();
    void BecomeOpaqueAtDepthZero();
    void FallClearOfWearer();
    void RefitColliders(bool width = true);
    void RefitInSocketNamed(std::string_view socketPath);
    void EnablePickCollider(bool on);
    void EnableColliders(bool on);
    bool IsIn(std::string_view socketPath) const;  // held over such a socket counts too

private:
    Ref<ZDEStackable> stackable;
    bool isPale = false;
    Ref<ZDSocket> previewSocket;  // counts while it is pale

    void ChangePlace(Object* sender, ZDSocket* socket);
    void WatchPreview(Object* sender, Vec2 position);
    Routine YFadeOut();
    Routine YFadeIn();
    Routine FadeTo(float alpha);

    static void Describe(TypeBuilder<ZDEClothItem>& type);
    friend TypeAccess;
};
