#pragma once
// Whole numbers and enums of any size, for those who read and write fields.
#include "engine/types/type.h"
#include <cstring>

namespace engine {

inline std::int64_t readInteger(const Type& type, const void* value) {
  bool isSigned = type.kind != Kind::Unsigned;
  switch (type.bytes) {
    case 1:
      return isSigned ? std::int64_t(*static_cast<const std::int8_t*>(value)) : *static_cast<const std::uint8_t*>(value);
    case 2:
      return isSigned ? std::int64_t(*static_cast<const std::int16_t*>(value)) : *static_cast<const std::uint16_t*>(value);
    case 4:
      return isSigned ? std::int64_t(*static_cast<const std::int32_t*>(value)) : *static_cast<const std::uint32_t*>(value);
    default: return *static_cast<const std::int64_t*>(value);
  }
}

// False when it does not fit.
inline bool writeInteger(const Type& type, void* out, std::int64_t value) {
  if (type.bytes < 8 && type.kind != Kind::Enum) {
    int bits = type.bytes * 8;
    std::int64_t low = type.kind == Kind::Unsigned ? 0 : -(std::int64_t(1) << (bits - 1));
    std::int64_t high = type.kind == Kind::Unsigned ? (std::int64_t(1) << bits) - 1 : (std::int64_t(1) << (bits - 1)) - 1;
    if (value < low || value > high) return false;
  }
  std::memcpy(out, &value, type.bytes);  // little endian, as every machine that we build for
  return true;
}

}  // namespace engine
