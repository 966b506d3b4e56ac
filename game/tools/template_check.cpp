/*
 * Runs the engine's check over the templates as one of the data checks and hands each error on as
 * a finding.
 */
#include "engine/templates/template.h"
#include "engine/tree/runtime.h"
#include "game/tools/data_tools.h"
#include <optional>

namespace Game {

static void checkTemplateFiles(Books::Findings& findings) {
  std::optional<engine::Runtime> run;  // figures and texts live in one
  // Made only if none exists, and kept until the check is over.
  if (!engine::Runtime::exists()) run.emplace();
  engine::checkTemplates([&](const std::string& error) { findings.errors.push_back(error); });
}
DATA_CHECK(checkTemplateFiles)

}  // namespace Game
