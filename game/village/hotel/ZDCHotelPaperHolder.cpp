#include "game/village/hotel/ZDCHotelPaperHolder.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/household/bath/ZDEToiletPaper.h"
#include "game/kit/Colors.h"

void ZDCHotelPaperHolder::ShowRoll(SpriteRenderer& full, const ZDEToiletPaper& roll) {
    Ref<ZDEDataHolder> data = roll.Owner().Get<ZDEDataHolder>();
    full.color = data ? data->colors : Kit::White;
}

void ZDCHotelPaperHolder::Describe(TypeBuilder<ZDCHotelPaperHolder>& type) {
    type.Name("Game", "Zandrel.Custom.Hotel.ZDCHotelPaperHolder");
    type.Base<ZDEToiletPaperHolder>();
}
template struct Registered<ZDCHotelPaperHolder>;
