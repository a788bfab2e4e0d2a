#pragma once
#include <bit>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

/// Which places of a long list count. Walking them costs what is marked, and next to nothing for the rest.
class Marks {
public:
    static constexpr size_t None = SIZE_MAX;

    bool Has(size_t place) const { return place / 64 < words.size() && words[place / 64] >> place % 64 & 1; }
    void Set(size_t place, bool value) {
        if (place / 64 >= words.size()) words.resize(place / 64 + 1);
        uint64_t mark = uint64_t{1} << place % 64;
        words[place / 64] = value ? words[place / 64] | mark : words[place / 64] & ~mark;
    }
    /// The first marked place from this one on.
    size_t Next(size_t from) const {
        size_t word = from / 64;
        if (word >= words.size()) return None;
        uint64_t marks = words[word] & ~uint64_t{0} << from % 64;
        while (!marks) {
            if (++word == words.size()) return None;
            marks = words[word];
        }
        return word * 64 + static_cast<size_t>(std::countr_zero(marks));
    }

    /// Takes the empty places out of the list whose places these are. `move` tells each one its new place.
    template <class T, class F> void CloseGaps(std::vector<T*>& list, F move) {
        size_t kept = 0;
        for (size_t i = 0; i < list.size(); ++i) {
            bool isMarked = Has(i);
            Set(i, false);
            if (!list[i]) continue;
            Set(kept, isMarked);
            move(*list[i], kept);
            list[kept++] = list[i];
        }
        list.resize(kept);
    }

private:
    std::vector<uint64_t> words;
};

}
