#pragma once
#include <cstdint>
#include <cstring>
#include <string>
#include <vector>
#include "engine/core/math/Rect.h"
#include "engine/core/math/Vec4.h"
#include "game/serialization/field/ByteStream.h"

/// Reads saves. Nothing in them is believed: no read passes the end of the record it belongs to, and nothing
/// larger than the rest of the record is ever allocated.
class SerializerInput {
public:
    /// Somewhere in the stream, with the end of the record that lies there.
    struct Place {
        int64_t position = 0, end = 0;
    };

    explicit SerializerInput(int capacity, ByteStream* stream = nullptr);
    void SetStream(ByteStream* value);  // goes on where the stream stands

    uint8_t ReadByte() { return Take<uint8_t>(); }
    int16_t ReadInt16() { return Take<int16_t>(); }
    int32_t ReadInt() { return Take<int32_t>(); }
    int64_t ReadInt64() { return Take<int64_t>(); }
    uint16_t ReadUInt16() { return Take<uint16_t>(); }
    uint32_t ReadUInt() { return Take<uint32_t>(); }
    uint64_t ReadUInt64() { return Take<uint64_t>(); }
    float ReadFloat() { return Take<float>(); }
    double ReadDouble() { return Take<double>(); }
    engine::Vec4 ReadVector4() { return Take<engine::Vec4>(); }
    engine::Rect ReadRect() { return Take<engine::Rect>(); }
    int32_t Read7BitEncodedInt();
    bool ReadString(std::string& text);  // false for null, which reads as empty

    void ReadBytes(void* to, size_t count) {
        if (count > buffer.size()) return ReadLarge(static_cast<std::byte*>(to), count);
        if (count > 0) std::memcpy(to, Bytes(count), count);
    }
    /// The next bytes, in place: valid until the next read.
    const std::byte* Bytes(size_t count) {
        if (position + count > readable) Fill(count);
        position += count;
        return buffer.data() + position - count;
    }
    void Skip(int64_t count);

    /// Enters a record; `SetPosition(end)` leaves it, wherever the reader stands. False when it is null.
    bool BeginReadSize(Place& end);

    /// The number of elements that follow. Each takes a byte at least, or the record is damaged.
    size_t ReadCount();

    Place Here() const { return {StreamPosition(), end}; }
    void SetPosition(const Place& place);
    int64_t StreamPosition() const { return start + static_cast<int64_t>(position); }
    int64_t Left() const { return end - StreamPosition(); }  // in the record

    void FinishRead();  // the stream then stands at the first byte that was not read
    size_t Capacity() const { return buffer.size(); }

private:
    ByteStream* stream = nullptr;
    std::vector<std::byte> buffer;
    int64_t start = 0, end = 0;          // where the buffer's first byte and the record's end lie in the stream
    size_t position = 0, available = 0;  // in the buffer
    size_t readable = 0;                 // the part of `available` that belongs to the record

    void Fill(size_t count);
    void ReadLarge(std::byte* to, size_t count);
    void Stop(int64_t at);
    template <class T> T Take() {
        T value;
        ReadBytes(&value, sizeof value);
        return value;
    }
};
