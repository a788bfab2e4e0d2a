#pragma once
#include "engine/core/Event.h"
#include "game/core/Engine.h"

/// A state that several ask for at once: it holds while anybody keeps a share. Nobody can switch it off
/// for somebody else.
class RefCounter : public Tracked {
public:
    /// One share. It can be moved, not copied, and one that is dropped disposes itself.
    class Handle {
    public:
        Handle() = default;
        Handle(Handle&& other) noexcept;
        Handle& operator=(Handle&& other) noexcept;
        ~Handle();

        void Dispose();  // the first call counts
        explicit operator bool() const { return _machine; }

    private:
        Ref<RefCounter> _machine;

        explicit Handle(RefCounter& machine) : _machine(&machine) {}
        friend RefCounter;
    };

    Event<RefCounter*, uint32_t> CountChanged;  // raised inside GetHandle and Dispose

    uint32_t RefCount() const { return _refCount; }
    Handle GetHandle();

private:
    uint32_t _refCount = 0;
};
