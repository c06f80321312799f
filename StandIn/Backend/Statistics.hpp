#pragma once

namespace standin {

class Backend;

// How players have done in the games that they played to their end.
void answerForStatistics(Backend& backend);

}  // namespace standin
