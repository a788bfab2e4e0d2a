#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Transform.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDEClothing.h"
#include "game/characters/wearables/ZDEGloves.h"
#include "game/characters/wearables/ZDEHat.h"
#include "game/characters/wearables/ZDEMask.h"
#include "game/characters/wearables/ZDEShoes.h"
#include "game/characters/wearables/ZDEWig.h"

namespace {
struct ShoeLayout {
    float scale, depth;  // of the socket, and how far down it is
    Vec2 right, left;
};

// By body type: standing, seated.
constexpr ShoeLayout ShoeLayouts[4][2]{
    {{1, 1.955f, {-0.199f, -0.02f}, {0.199f, -0.02f}}, {1, 0, {-0.17f, 0}, {0.17f, 0}}},
    {{0.7f, 1.699f, {-0.197f, 0.077f}, {0.197f, 0.077f}}, {0.7f, 0, {-0.17f, 0}, {0.17f, 0}}},
    {{0.6f, 1.315f, {-0.179f, -0.048f}, {0.159f, -0.048f}}, {0.6f, 0.8f, {-0.1f, 0}, {0.08f, 0}}},
    {{1, 0.54f, {-0.2f, 0}, {0.2f, 0}}, {1, 0.54f, {-0.2f, 0}, {0.2f, 0}}}};
}

void ZDECharacterMannequin::Wake() {
    if (socketData.outfit) socketData.outfit->OnRemovedObject.Add(this, &ZDECharacterMannequin::RemoveItem);
    SetupShoes();
    SocketsSetup();
    ShowWig();  // saved under a hat, its socket has to start once to know what it holds
}

void ZDECharacterMannequin::SetupShoes() {
    const ShoeLayout& layout =
        ShoeLayouts[std::min(static_cast<size_t>(bodyType), size_t{3})][outfitState == ClothStateType::Sitting];
    rightShoePos = layout.right;
    leftShoePos = layout.left;
    rightShoeRot = leftShoeRot = 0;
    Ref<ZDSocket> socket = socketData.shoes;
    if (!socket) return;
    if (Ref<BoxCollider> box = As<BoxCollider>(socket->Collider())) box->SetSize({0.5f, 0.25f});
    socket->SetScale({layout.scale, layout.scale});
    socket->SetLocalPosition({0, -layout.depth});
}

void ZDECharacterMannequin::SocketsSetup() {
    if (bodyType != CharacterBodyType::Baby || !socketData.outfit) return;
    socketData.outfit->SetLocalPosition({0, outfitState == ClothStateType::Standing ? -0.58f : -0.032f});
}

void ZDECharacterMannequin::RemoveItem(Object* sender, ZDDraggableObject* draggable) {
    if (sender != socketData.outfit.Get() || !draggable) return;
    if (Ref<ZDEClothing> outfit = draggable->Owner().Get<ZDEClothing>()) outfit->ChangeState(ClothStateType::Folded);
    draggable->ResetTransScaleAndRotationToDefault();
}

void ZDECharacterMannequin::ShowWig() { Wearer(this).ShowWig(true); }
void ZDECharacterMannequin::HideWig() { Wearer(this).ShowWig(false); }

void ZDECharacterMannequin::SortHatAndMask(ZDEHat* hat, ZDEMask* mask, ZDEWig* wig) {
    hat = GivenOrWorn(hat, socketData.hat);
    mask = GivenOrWorn(mask, socketData.mask);
    SortHead(hat, mask);
    visualData.SortHead(hat, mask, GivenOrWorn(wig, socketData.wig));
    if ((hat && !Has(hat->effect, HairEffect::HideNothing)) || (mask && !mask->keepHairAndWig)) HideWig();
    else ShowWig();
}

void ZDECharacterMannequin::SortHead(ZDEHat* hat, ZDEMask* mask) { socketData.SortHead(hat, mask); }

void ZDECharacterMannequin::SortShoesAndGloves(ZDEClothing* clothing, ZDEShoes* shoe, ZDEGloves* gloveL,
                                               ZDEGloves* gloveR) {
    using Body = CharacterSocketData;
    clothing = GivenOrWorn(clothing, socketData.outfit);
    if (!clothing) return;
    if (ZDSocket* feet = socketData.shoes)
        feet->SetSortingOrder(Body::OrderOfShoes(*clothing, GivenOrWorn(shoe, feet)));
    for (auto [hand, glove] : {std::pair{socketData.gloveLeft, gloveL}, {socketData.gloveRight, gloveR}})
        if (hand) hand->SetSortingOrder(Body::OrderOfGlove(*clothing, GivenOrWorn(glove, hand), Body::ShoeOrder));
}

void ZDECharacterMannequin::Describe(TypeBuilder<ZDECharacterMannequin>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterMannequin");
    type.Base<ZDBehaviour>();
    type.Field("bodyType", &ZDECharacterMannequin::bodyType);
    type.Field("outfitState", &ZDECharacterMannequin::outfitState);
    type.Field("socketData", &ZDECharacterMannequin::socketData);
    type.Field("visualData", &ZDECharacterMannequin::visualData);
    type.Field("rightShoePos", &ZDECharacterMannequin::rightShoePos);
    type.Field("leftShoePos", &ZDECharacterMannequin::leftShoePos);
    type.Field("rightShoeRot", &ZDECharacterMannequin::rightShoeRot);
    type.Field("leftShoeRot", &ZDECharacterMannequin::leftShoeRot);
    type.Method("SetupShoes", &ZDECharacterMannequin::SetupShoes);
    type.Method("SocketsSetup", &ZDECharacterMannequin::SocketsSetup);
    type.Method("ShowWig", &ZDECharacterMannequin::ShowWig);
    type.Method("HideWig", &ZDECharacterMannequin::HideWig);
    type.Method("SortHatAndMask", &ZDECharacterMannequin::SortHatAndMask);
    type.Method("SortShoesAndGloves", &ZDECharacterMannequin::SortShoesAndGloves);
    type.Method("SortHead", &ZDECharacterMannequin::SortHead);
}
template struct Registered<ZDECharacterMannequin>;
