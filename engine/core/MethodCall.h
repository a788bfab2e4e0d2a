#pragma once
#include <array>
#include <bit>
#include <type_traits>
#include <utility>
#include "engine/core/Value.h"

namespace engine {

/// A method of an object, kept to be called when something is over: `{this, &Door::Close}`. Nothing
/// happens without a method, or once the object is gone. Two are equal when they do the same.
class MethodCall {
public:
    MethodCall() = default;
    /// A method with a parameter gets `argument`, unless the caller of `Run` has one for it.
    template <class T, class R, class C, class... A>
        requires(sizeof...(A) < 2)
    MethodCall(T* on, R (C::*method)(A...), Value argument = {})
        : on(method ? on : nullptr), method(std::bit_cast<Bytes>(static_cast<R (T::*)(A...)>(method))),
          argument(std::move(argument)), run(&Call<T, R, A...>) {}

    void Run() const { Run(argument); }
    void Run(const Value& with) const {
        if (on) run(*on, method, with);
    }

    friend bool operator==(const MethodCall&, const MethodCall&) = default;

private:
    using Bytes = std::array<void*, 2>;  // a pointer to a method of any class

    Ref<Object> on;
    Bytes method{};
    Value argument;
    void (*run)(Object&, const Bytes&, const Value&) = nullptr;

    template <class T, class R, class... A> static void Call(Object& on, const Bytes& method, const Value& argument) {
        auto call = [&]() -> R {
            return (static_cast<T&>(on).*
                    std::bit_cast<R (T::*)(A...)>(method))(argument.template To<std::remove_cvref_t<A>>()...);
        };
        if constexpr (std::is_void_v<R>) call();
        else call().StartOn(on);  // a routine
    }
};

}
