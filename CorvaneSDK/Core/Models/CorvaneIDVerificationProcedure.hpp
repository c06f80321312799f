#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace corvane {

// How thoroughly the backend checks who a player is.
enum class CorvaneIDVerificationProcedure : uint8_t { fullKYCVerification, ageAssuranceVerification };
constexpr auto rawValues(CorvaneIDVerificationProcedure) {
    return std::array<std::string_view, 2>{"FULL_KYC_VERIFICATION", "AGE_ASSURANCE_VERIFICATION"};
}

}  // namespace corvane
