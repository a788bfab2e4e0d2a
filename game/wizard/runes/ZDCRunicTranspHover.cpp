#include "game/wizard/runes/ZDCRunicTranspHover.h"
#include <algorithm>
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

static const ContentName<ZDCRunicTranspHover> RuneTag("MagicRunes", NameOf::Tag);

bool ZDCRunicTranspHover::IsForBoard(const SceneObject& thing) const { return thing.tag == RuneTag; }

bool ZDCRunicTranspHover::IsPlaceOfHeld(const ZDSocket& socket) const {
    Ref<ZDEDataHolder> place = socket.Owner().Get<ZDEDataHolder>();
    return place && std::ranges::any_of(
                        set, [&](ZDDraggableObject* rune) { return ZDEDataHolder::IsNamed(rune, place->strings); });
}

void ZDCRunicTranspHover::Describe(TypeBuilder<ZDCRunicTranspHover>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCRunicTranspHover");
    type.Base<HeldThingShadows>();
    type.Field("sets", &ZDCRunicTranspHover::set).WasNamed("set");
}
template struct Registered<ZDCRunicTranspHover>;
