#pragma once
#include "game/characters/CharacterSocketData.h"
#include "game/characters/CharacterTypes.h"
#include "game/characters/CharacterVisualData.h"
#include "game/core/objects/ZDBehaviour.h"

/// A stand that wears clothes as a doll does, in one posture for good. Unlike a doll it lets a finger take
/// its outfit and its shoes.
class ZDECharacterMannequin : public ZDBehaviour {
public:
    CharacterBodyType bodyType{};
    ClothStateType outfitState = ClothStateType::Standing;
    CharacterSocketData socketData;
    CharacterVisualData visualData;
    // Where its shoes are, seen from their socket. Taken at wake.
    Vec2 rightShoePos{}, leftShoePos{};
    float rightShoeRot = 0, leftShoeRot = 0;

    void SetupShoes();
    void SocketsSetup();
    void RemoveItem(Object* sender, ZDDraggableObject* draggable);
    void ShowWig();
    void HideWig();

    // What is not given is taken from its socket.
    void SortHatAndMask(ZDEHat* hat, ZDEMask* mask, ZDEWig* wig);
    void SortShoesAndGloves(ZDEClothing* clothing, ZDEShoes* shoe, ZDEGloves* gloveL, ZDEGloves* gloveR);
    void SortHead(ZDEHat* hat, ZDEMask* mask);  // only by what is given

protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<ZDECharacterMannequin>& type);
    friend TypeAccess;
};
