#include "game/fairy/tree/ZDCFairyTreeMagicTable.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

const ZDCFairyTreeMagicTable::ZDCFruitColor*
ZDCFairyTreeMagicTable::GetFruitColorByName(const std::string& fname) const {
    for (const ZDCFruitColor& entry : changer)
        if (Kit::NameContains(entry.fruitname, fname)) return &entry;
    const ZDCFruitColor* kind = nullptr;  // of a pineapple it is not the apple
    for (const ZDCFruitColor& entry : changer)
        if (Kit::NameContains(fname, entry.fruitname) && entry.fruitname.size() > (kind ? kind->fruitname.size() : 0))
            kind = &entry;
    return kind;
}

void ZDCFairyTreeMagicTable::OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    const ZDCFruitColor* entry = GetFruitColorByName(draggable->Owner().name);
    if (!entry || !Place().Parent()) return;
    if (auto top = Place().Parent()->Owner().Get<SpriteRenderer>()) top->color = entry->color;
}

void ZDCFairyTreeMagicTable::ZDCFruitColor::Describe(TypeBuilder<ZDCFruitColor>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeMagicTable+ZDCFruitColor");
    type.Field("fruitname", &ZDCFruitColor::fruitname);
    type.Field("color", &ZDCFruitColor::color);
}
template struct Registered<ZDCFairyTreeMagicTable::ZDCFruitColor>;

void ZDCFairyTreeMagicTable::Describe(TypeBuilder<ZDCFairyTreeMagicTable>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeMagicTable");
    type.Base<ZDResponse>();
    type.Field("tableSocket", &ZDCFairyTreeMagicTable::tableSocket);
    type.Field("changer", &ZDCFairyTreeMagicTable::changer);
}
template struct Registered<ZDCFairyTreeMagicTable>;
