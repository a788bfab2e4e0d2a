#include "game/serialization/containers/PrimeHelpers.h"
#include <algorithm>
#include <cmath>
#include <iterator>

namespace PrimeHelpers {

static constexpr int32_t Primes[] = {
    3,      7,       11,      17,      23,      29,      37,      47,      59,      71,      89,      107,
    131,    163,     197,     239,     293,     353,     431,     521,     631,     761,     919,     1103,
    1327,   1597,    1931,    2333,    2801,    3371,    4049,    4861,    5839,    7013,    8419,    10103,
    12143,  14591,   17519,   21023,   25229,   30293,   36353,   43627,   52361,   62851,   75431,   90523,
    108631, 130363,  156437,  187751,  225307,  270371,  324449,  389357,  467237,  560689,  672827,  807403,
    968897, 1162687, 1395263, 1674319, 2009191, 2411033, 2893249, 3471899, 4166287, 4999559, 5999471, 7199369};

bool IsPrime(int32_t number) {
    if (number % 2 == 0) return number == 2;
    auto limit = static_cast<int32_t>(std::sqrt(static_cast<double>(number)));
    for (int32_t divisor = 3; divisor <= limit; divisor += 2)
        if (number % divisor == 0) return false;
    return true;
}

int32_t GetPrime(int32_t minimum) {
    const int32_t* prime = std::lower_bound(std::begin(Primes), std::end(Primes), minimum);
    if (prime != std::end(Primes)) return *prime;
    for (int32_t candidate = minimum | 1; candidate < INT32_MAX; candidate += 2)
        if (IsPrime(candidate)) return candidate;
    return minimum;
}

int32_t ExpandPrime(int32_t oldSize) {
    uint32_t twice = 2 * static_cast<uint32_t>(oldSize);
    return twice > MaxPrimeArrayLength ? MaxPrimeArrayLength : GetPrime(static_cast<int32_t>(twice));
}

}
