#pragma once
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDEClothing;
class ZDEGloves;
class ZDEHat;
class ZDEMask;
class ZDEShoes;
class ZDHovering;
class ZDSocket;

/// The places on the body of a doll or a mannequin, and in which order what they hold is drawn.
struct CharacterSocketData {
    // Draw orders inside the wearer. The outfit is at 50.
    static constexpr int BehindOutfitOrder = 40, GloveOrder = 59, ShoeOrder = 60;

    Ref<ZDSocket> leftHand, rightHand, hat;
    Ref<ZDHovering> mouth;
    Ref<ZDSocket> shoes, outfit, wig, neck, mask, glasses, accesory, gloveLeft, gloveRight;

    void SortHead(const ZDEHat* wornHat, const ZDEMask* wornMask);
    // What is not given is taken from its socket. Without an outfit there is nothing to sort against.
    void SortShoesAndGloves(ZDEClothing* clothing = nullptr, ZDEShoes* shoe = nullptr, ZDEGloves* gloveL = nullptr,
                            ZDEGloves* gloveR = nullptr);

    static int OrderOfShoes(const ZDEClothing& clothing, const ZDEShoes* shoe);
    static int OrderOfGlove(const ZDEClothing& clothing, const ZDEGloves* glove, int inFront);

    static void Describe(TypeBuilder<CharacterSocketData>& type);
};
