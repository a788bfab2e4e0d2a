#pragma once
#include "engine/physics/ContactReceiver.h"
#include "game/characters/wearables/HairEffect.h"
#include "game/characters/wearables/ZDEClothItem.h"

/// A wig, or a hair extension: that takes the colour of its wearer's hair, hangs behind the head, stays on
/// under hats, and is taken off by its ornament, the child named "sprite_decor".
class ZDEWig : public ZDEClothItem, public ContactReceiver {
public:
    using WigEffect = HairEffect;

    static constexpr std::string_view charSocket = "Default\\CharWig";

    Ref<Sprite> headSprite;              // none: the picture it starts with
    Ref<Sprite> holdSprite, idleSprite;  // in the finger, and lying about; both optional
    bool actAsHairExtension = false;
    bool goBehindHair = true;
    WigEffect effect{};            // counts when no hat is worn
    Color resetColor{1, 1, 1, 1};  // of an extension that nobody wears

    void ShowHideHeadStuff(ZDSocket* socket, bool preview);  // has the wearer sort its head
    void ChangeSprite(Sprite* sprite);                       // none: `headSprite`
    void toggleExtensionVisibilty(bool show);                // of the ornament
    void ActAsHairExtension(bool active, ZDECharacterController* character = nullptr);
    void ToggleSocket(ZDSocket* socket, bool enable);
    void GeneratePreview(ZDSocket* socket) override;

    void CollisionBegan(const Collision& collision) override;

protected:
    void Wake() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;
    void OnGroundPlaced(Object* sender, Collider* surface) override;

private:
    Ref<SpriteRenderer> _extensionSR;

    void Land();

    static void Describe(TypeBuilder<ZDEWig>& type);
    friend TypeAccess;
};
