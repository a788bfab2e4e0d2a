#pragma once
#include "game/characters/CharacterTypes.h"
#include "game/characters/wearables/ZDEClothItem.h"
#include "game/core/sockets/ZDSocket.h"

class ZDAudioController;

/// A glove, drawn for the right hand of a man: it is scaled to its wearer and mirrored for the left hand.
/// Of a two-handed pair the glove itself is always worn on the left; the right hand gets a copy, which is never
/// saved and ends as soon as either of them comes off.
class ZDEGloves : public ZDEClothItem {
public:
    bool twoHanded = false;
    bool disableHandSocket = false;  // a hand in it holds nothing, but for a baby or pet that it has already
    bool behindClothing = false;
    Ref<AudioClip> soundOnPlacementOnChar;
    bool isCopy = false;

    void SetScale(ZDSocket* socket);  // none: its own size
    void UpdateColliders();
    // The name of the posture of the wearer: the one given, else that of the socket, else that of its own parent.
    std::string_view GetCurrentPersonState(ZDECharacterController* character, ZDECharacterMannequin* mannequin,
                                           ZDSocket* socket) const;
    void OnStateChanged(CharState state);
    void OnStateChanged(std::string_view state);  // turns it with the right hand
    void Socket_OnDiscardObject(Object* sender, ZDDraggableObject* draggable);
    void ActAsPreview(ZDSocket* socket, bool active) override;

protected:
    void Wake() override;
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;
    void ShowOccupantThatLeft() override;

private:
    static constexpr Vec2 oScale{1, 1};

    Ref<ZDAudioController> _audioController;
    Ref<ZDEClothItem> temporaryCloth2;  // the preview on the other hand, and what that hides
    Previews::Renderers originalRenderers2;
    bool _isOnLeftHand = false;
    ZDSocket::KeptFree handInIt;

    void SwapPreviews();
    void MoveToLeftHand(ZDSocket& right, ZDSocket& left);
    void PutCopyOn(ZDSocket& right);
    void HandOverToOriginal(ZDSocket& left);
    void BlockHand(bool blocked);
    void PlayPlacementSound();

    static void Describe(TypeBuilder<ZDEGloves>& type);
    friend TypeAccess;
};
