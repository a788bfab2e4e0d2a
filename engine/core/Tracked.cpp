#include "engine/core/Tracked.h"
#include <stdexcept>
#include <vector>

namespace engine {

namespace {
struct SlotTable {
    std::vector<int32_t> ids{0};  // slot 0 is nobody's: empty references point there
    std::vector<uint32_t> free;
    int32_t lastId = 0;

    uint32_t New() {
        ids.push_back(0);
        return static_cast<uint32_t>(ids.size() - 1);
    }
    uint32_t Reuse() {
        if (free.empty()) return New();
        uint32_t slot = free.back();
        free.pop_back();
        return slot;
    }
};

SlotTable& Slots() {
    static auto& table = *new SlotTable;  // outlives everything static that is tracked
    return table;
}
}

int32_t* Tracked::ids = Slots().ids.data();

Tracked::Tracked() : slot(Slots().Reuse()) {
    if (Slots().lastId == INT32_MAX) throw std::runtime_error("out of object ids");
    id = ++Slots().lastId;
    ids = Slots().ids.data();
    ids[slot] = id;
}

Tracked::~Tracked() { Die(); }

void Tracked::Die() {
    if (!IsAlive()) return;
    ids[slot] = 0;
    Slots().free.push_back(slot);
}

void Tracked::ReturnAs(int32_t former) {
    Die();
    slot = Slots().New();
    ids = Slots().ids.data();
    ids[slot] = id = former;
}

}
