#include "config/data/expression_evaluator.h"

#include <algorithm>

namespace pelm {

bool ExpressionEvaluator::IsExpression(std::string_view text) {
  return std::ranges::all_of(
      text, [](char c) { return IsOperator(c) || c == '.' || (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z'); });
}

}  // namespace pelm
