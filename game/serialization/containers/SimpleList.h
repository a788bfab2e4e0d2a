#pragma once
#include <algorithm>
#include <cstdint>
#include <span>
#include <stdexcept>
#include <tuple>
#include <vector>

/// A list whose entries have one value of each type, kept in a buffer for each type. All of a buffer can be
/// reached; what lies behind the last entry is empty unless somebody put it there.
template <class First, class... More> class SimpleList {
public:
    explicit SimpleList(uint32_t capacity = 0) { ExpandCapacity(capacity ? capacity : sizeof...(More) ? 64 : 32); }

    uint32_t GetCount() const { return count; }
    uint32_t Capacity() const { return static_cast<uint32_t>(std::get<0>(buffers).size()); }
    template <size_t Buffer = 0> auto GetBuffer() { return std::span(std::get<Buffer>(buffers)); }
    template <size_t Buffer = 0> auto GetAtIndex(uint32_t index) const { return std::get<Buffer>(buffers).at(index); }

    void SetAtIndex(uint32_t index, const First& first, const More&... more) {
        std::apply([&](auto&... buffer) { std::tie(buffer.at(index)...) = std::tie(first, more...); }, buffers);
    }
    void Add(First first, More... more) {
        if (count == Capacity()) ExpandCapacity(2 * count);
        SetAtIndex(count++, first, more...);
    }
    /// Fills only the first buffer.
    void AddArray(std::span<const First> values) {
        MakeRoom(static_cast<uint32_t>(values.size()));
        for (const First& value : values) std::get<0>(buffers)[count++] = value;
    }
    void AddList(const SimpleList& other) {
        const uint32_t added = other.count;
        MakeRoom(added);
        for (uint32_t i = 0; i < added; ++i)
            std::apply([&](auto&... buffer) { SetAtIndex(count++, buffer[i]...); }, other.buffers);
    }

    void RemoveAt(uint32_t index) {
        if (index >= count) throw std::out_of_range("index");
        ForEachBuffer([&](auto& buffer) {
            std::shift_left(buffer.begin() + index, buffer.begin() + count, 1);
            buffer[count - 1] = {};
        });
        --count;
    }
    void Clear() {  // the capacity stays
        ForEachBuffer([](auto& buffer) { buffer.assign(buffer.size(), {}); });
        count = 0;
    }
    void ExpandCapacity(uint32_t capacity) {
        if (capacity > Capacity()) ForEachBuffer([&](auto& buffer) { buffer.resize(capacity); });
    }

private:
    std::tuple<std::vector<First>, std::vector<More>...> buffers;
    uint32_t count = 0;

    void ForEachBuffer(auto action) {
        std::apply([&](auto&... buffer) { (action(buffer), ...); }, buffers);
    }
    void MakeRoom(uint32_t added) {
        if (count + added >= Capacity()) ExpandCapacity(std::max(2 * Capacity(), count + added));
    }
};
