#include <array>
#include <new>
#include <utility>
#include "engine/core/Object.h"

#ifndef DEVELOPMENT

namespace engine {

namespace {
/// Rooms come and go with thousands of objects. Those of one size lie side by side, so that whoever looks at all
/// of them finds the next one near, and a place is taken and given back in a few steps. Only the main thread makes
/// objects.
struct ObjectMemory {
    static constexpr size_t Step = 16, Largest = 1024, SlabSize = 1 << 16;
    struct Free {
        Free* next;
    };
    struct Places {
        Free* free = nullptr;
        std::byte *next = nullptr, *end = nullptr;  // of the newest slab
    };
    std::array<Places, Largest / Step + 1> bySize{};

    void* Take(size_t size) {
        Places& places = bySize[(size + Step - 1) / Step];
        if (Free* place = places.free) {
            places.free = place->next;
            return place;
        }
        size = (size + Step - 1) / Step * Step;
        if (places.next == places.end) {
            size_t slab = SlabSize / size * size;
            places.next = static_cast<std::byte*>(::operator new(slab));
            places.end = places.next + slab;
        }
        return std::exchange(places.next, places.next + size);
    }
    void Give(void* memory, size_t size) {
        Places& places = bySize[(size + Step - 1) / Step];
        places.free = new (memory) Free{places.free};
    }
};
ObjectMemory objectMemory;
}

void* Object::operator new(size_t size) {
    return size <= ObjectMemory::Largest ? objectMemory.Take(size) : ::operator new(size);
}

void Object::operator delete(void* memory, size_t size) {
    if (size <= ObjectMemory::Largest) objectMemory.Give(memory, size);
    else ::operator delete(memory, size);
}

}

#endif
