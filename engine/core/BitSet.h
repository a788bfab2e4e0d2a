#pragma once
#include <bit>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

/// One bit for each place of a long list. Walking the set bits costs next to nothing for the others.
class BitSet {
public:
    bool Has(size_t place) const { return place / 64 < words.size() && words[place / 64] >> place % 64 & 1; }
    void Set(size_t place, bool value) {
        if (place / 64 >= words.size()) words.resize(place / 64 + 1);
        uint64_t mark = uint64_t{1} << place % 64;
        ++changes;
        words[place / 64] = value ? words[place / 64] | mark : words[place / 64] & ~mark;
    }
    /// Calls `use(place)` for each set bit before `end`, in order. It may set and clear other bits; a change to a
    /// later one counts at once.
    template <class F> void Each(size_t end, F use) const {
        for (size_t first = 0; first < end && first / 64 < words.size(); first += 64) {
            const uint64_t counts = end - first >= 64 ? ~uint64_t{0} : ~(~uint64_t{0} << (end - first));
            uint64_t left = words[first / 64] & counts;
            size_t seen = changes;
            while (left) {
                const auto bit = static_cast<size_t>(std::countr_zero(left));
                left &= left - 1;
                use(first + bit);
                if (changes != seen) [[unlikely]] {
                    seen = changes;
                    left = words[first / 64] & counts & ~uint64_t{1} << bit;
                }
            }
        }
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
    size_t changes = 0;
};

}
