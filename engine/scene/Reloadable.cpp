#include "engine/scene/Reloadable.h"

namespace engine {

static std::vector<Reloadable*>& Reloadables() {
    static auto& all = *new std::vector<Reloadable*>;  // outlives all static objects
    return all;
}

Reloadable::Reloadable() : place(Reloadables().size()) { Reloadables().push_back(this); }

Reloadable::~Reloadable() {
    std::vector<Reloadable*>& all = Reloadables();
    all.back()->place = place;
    all[place] = all.back();
    all.pop_back();
}

const std::vector<Reloadable*>& Reloadable::All() { return Reloadables(); }

}
