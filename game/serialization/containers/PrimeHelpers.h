#pragma once
#include <cstdint>

/// The sizes in which hash tables grow.
namespace PrimeHelpers {

constexpr int32_t MaxPrimeArrayLength = 0x7FEFFFFD;

bool IsPrime(int32_t number);
int32_t GetPrime(int32_t minimum);
int32_t ExpandPrime(int32_t oldSize);  // at least twice as much

}
