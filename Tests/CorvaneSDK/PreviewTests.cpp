/*
 * Runs the shared preview test once for each preview that previewsIn finds for CorvaneSDK/.
 */
#include "Tests/Support/PreviewTest.hpp"

namespace corvane {

INSTANTIATE_TEST_SUITE_P(All, PreviewTest, previewsIn("CorvaneSDK/"), nameOfPreview);

}  // namespace corvane
