#pragma once
#include <string>
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/sockets/ZDResponse.h"

/// On the socket of a table top, which is its parent: the top takes the colour of the fruit laid there, and keeps it.
class ZDCFairyTreeMagicTable : public ZDResponse {
public:
    struct ZDCFruitColor {
        std::string fruitname;
        Color color;

        static void Describe(TypeBuilder<ZDCFruitColor>& type);
    };

    Ref<ZDSocket> tableSocket;  // stored only
    std::vector<ZDCFruitColor> changer;

    /// The first entry whose name contains this one: list "Apple" before "Pineapple". Else the longest name that this
    /// one contains, as of a "GladePeach".
    const ZDCFruitColor* GetFruitColorByName(const std::string& fname) const;

protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    static void Describe(TypeBuilder<ZDCFairyTreeMagicTable>& type);
    friend TypeAccess;
};
