#pragma once
#include <span>
#include "engine/device/Bytes.h"
#include "engine/device/FileStream.h"

/// Bytes with a place to read and write at.
class ByteStream {
public:
    virtual ~ByteStream() = default;
    virtual int Read(std::span<std::byte> to) = 0;  // how many came; 0 at the end
    virtual void Write(std::span<const std::byte> from) = 0;
    virtual int64_t Position() const = 0;
    virtual void SetPosition(int64_t position) = 0;
    virtual int64_t Length() const = 0;
};

class MemoryStream : public ByteStream {
public:
    engine::Bytes bytes;

    MemoryStream() = default;
    explicit MemoryStream(engine::Bytes bytes) : bytes(std::move(bytes)) {}

    int Read(std::span<std::byte> to) override;
    void Write(std::span<const std::byte> from) override;
    int64_t Position() const override { return position; }
    void SetPosition(int64_t value) override { position = value; }
    int64_t Length() const override { return static_cast<int64_t>(bytes.size()); }

private:
    int64_t position = 0;
};

/// An open file; whoever wrote closes it.
class FileByteStream : public ByteStream {
public:
    engine::FileStream file;

    explicit FileByteStream(engine::FileStream file) : file(std::move(file)) {}

    int Read(std::span<std::byte> to) override { return file.Read(to); }
    void Write(std::span<const std::byte> from) override { file.Write(from); }
    int64_t Position() const override { return file.Position(); }
    void SetPosition(int64_t position) override { file.Seek(position); }
    int64_t Length() const override { return file.Length(); }
};
