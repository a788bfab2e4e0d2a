#pragma once
#include <bit>
#include <cstdint>
#include <cstring>
#include <string_view>
#include <vector>
#include "game/serialization/field/ByteStream.h"

static_assert(std::endian::native == std::endian::little, "saves are little-endian and copied as they lie in memory");

/// Writes saves. One is kept and pointed at one stream after the other. Nothing is sure to have reached the
/// stream before `Flush`.
class SerializerOutput {
public:
    explicit SerializerOutput(int capacity, ByteStream* stream = nullptr) : buffer(static_cast<size_t>(capacity)) {
        SetStream(stream);
    }
    /// Goes on where the stream stands. What a failed write left unflushed is dropped, or it would begin this stream.
    void SetStream(ByteStream* value);

    void WriteByte(uint8_t value) { Put(value); }
    void WriteInt16(int16_t value) { Put(value); }
    void WriteInt(int32_t value) { Put(value); }
    void WriteInt64(int64_t value) { Put(value); }
    void WriteUInt16(uint16_t value) { Put(value); }
    void WriteUInt(uint32_t value) { Put(value); }
    void WriteUInt64(uint64_t value) { Put(value); }
    void WriteFloat(float value) { Put(value); }
    void WriteDouble(double value) { Put(value); }
    void WriteNull() { Put(int32_t{-1}); }
    void Write7BitEncodedInt(int32_t value);
    void WriteString(std::string_view text);
    void WriteNullString() { Put(uint8_t{0}); }

    void WriteBytes(const void* bytes, size_t count) {
        if (buffer.size() - position < count) return WriteLarge(bytes, count);
        if (count > 0) std::memcpy(buffer.data() + position, bytes, count);  // nothing may lie nowhere
        position += count;
    }

    /// The next bytes, to be filled at once.
    std::byte* Room(size_t count) {
        EnsureNext(count);
        position += count;
        return buffer.data() + position - count;
    }

    /// Makes room, so that what follows moves in one piece.
    void EnsureNext(size_t count) {
        if (buffer.size() - position < count) MakeRoom(count);
    }

    /// Leaves out four bytes for a number that is only known later.
    int64_t BeginLateWriteInt();  // the place behind them
    void EndLateWriteInt(int64_t place, int32_t value);

    /// Leaves out four bytes for the size of what follows, and writes it once that is known.
    int64_t BeginSizeTrack() { return BeginLateWriteInt(); }
    void WriteSizeTrack(int64_t tracker) { EndLateWriteInt(tracker, static_cast<int32_t>(StreamPosition() - tracker)); }

    void Flush();
    void Clear() { position = 0; }  // forgets what has not reached the stream
    int64_t StreamPosition() const { return written + static_cast<int64_t>(position); }
    size_t Capacity() const { return buffer.size(); }

private:
    ByteStream* stream = nullptr;
    std::vector<std::byte> buffer;
    int64_t written = 0;  // where the stream stands
    size_t position = 0;  // what waits in the buffer

    void MakeRoom(size_t count);
    void WriteLarge(const void* bytes, size_t count);
    template <class T> void Put(T value) {
        EnsureNext(sizeof value);
        std::memcpy(buffer.data() + position, &value, sizeof value);
        position += sizeof value;
    }
};
