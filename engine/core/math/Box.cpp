#include "engine/core/math/Box.h"
#include <algorithm>

namespace engine {

Box Box::Joined(const Box& other) const {
    Vec3 a = Min(), b = other.Min(), c = Max(), d = other.Max();
    return Between({std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)},
                   {std::max(c.x, d.x), std::max(c.y, d.y), std::max(c.z, d.z)});
}

}
