#include "game/behaviours/photos/PhotoBooth.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "game/behaviours/photos/PhotoPrint.h"
#include "game/behaviours/photos/ZDEPhotograf.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/TapLock.h"

static constexpr float HeadAndShoulders = 2.7f;  // how much of the sitter a portrait shows at most

void PhotoBooth::OnPointerDown(Object*, Vec2) {
    Kit::LockTapsFor(Owner(), 0.7f);
    Flash();
    Ref<ZDDraggableObject> guest = seat ? seat->FirstChild() : nullptr;
    Ref<SceneObject> sitter = guest ? Ref<SceneObject>(&guest->Owner()) : standIn;
    Ref<PhotoPrint> print = sitter ? TakePrint() : nullptr;
    if (!print) return;

    Photograph(*sitter, *print);
    Ref<ZDDraggableObject> card = print->Owner().Get<ZDDraggableObject>();
    if (tray && Kit::SocketOf(*card) == tray) tray->Remove(card);  // it goes to the top
    Kit::MoveToSocket(card, tray, true);
}

void PhotoBooth::Flash() {
    if (!flash) return;
    SceneObject& copy = Copy(*flash, WorldPosition3(), Vec3{});
    Kit::NeverSave(&copy);
    if (Ref<IRequireOrderAndLayerUpdate> sorting = copy.Get<IRequireOrderAndLayerUpdate>())
        sorting->UpdateSorting(0, SpriteLayer::S_DRAGGABLE);
}

void PhotoBooth::Photograph(const SceneObject& sitter, PhotoPrint& print) const {
    const Rectangle area = ZDEPhotograf::CalculateSpritesView(sitter);
    const float shown = std::clamp(area.height, 0.1f, HeadAndShoulders);
    const float middle = area.center().y + (area.height - shown) / 2;
    Texture* photo = ZDEPhotograf::TakePhotograf(PhotoPrint::Side, PhotoPrint::Side, sitter, background, false,
                                                 shown * 0.55f, 0, sitter.Place().WorldPosition().y - middle);
    print.Print(*photo);
    DestroyNow(photo);
}

// A full tray gives its oldest card again. Whatever was ever taken out of it is somebody's photograph: when there is
// nothing else in it, the oldest one falls out.
Ref<PhotoPrint> PhotoBooth::TakePrint() const {
    if (tray && tray->IsFull()) {
        for (const Ref<ZDDraggableObject>& card : tray->DraggablesList())
            if (Ref<PhotoPrint> print = card->Owner().Get<PhotoPrint>(); print && !print->IsKept()) return print;
        tray->Discard(tray->FirstChild());
    }
    Ref<PhotoPrint> any = ZDUtilities::FindComponent<PhotoPrint>();
    return any ? Stocks::NewOfKind(any->IdentifierID(), nullptr)->Get<PhotoPrint>() : nullptr;
}

void PhotoBooth::Describe(TypeBuilder<PhotoBooth>& type) {
    type.Name("Game", "PhotoBooth");
    type.Base<ZDInteractive>();
    type.Field("seat", &PhotoBooth::seat);
    type.Field("tray", &PhotoBooth::tray);
    type.Field("standIn", &PhotoBooth::standIn);
    type.Field("flash", &PhotoBooth::flash);
    type.Field("background", &PhotoBooth::background);
}
template struct Registered<PhotoBooth>;
