/*
 * Reads a story script from JSON text and writes scripts and their commands out as text for
 * people.
 */
#include "story/CScenario.h"

#include "data/CData.h"
#include "data/MasterTables.h"
#include "engine/Log.h"
#include "toolkit/RecordMapper.h"

std::optional<CScenario> CScenario::createByJson(std::string_view jsonData) {
    std::optional<CScenario> script;
    // The result stays none when reading throws.
    engine::guarded("story script", [&] { script = Vel::readRecord<CScenario>(jsonData); });
    return script;
}

// The id plays no part: what comes back is the script that now lies in the buffer, so the wanted
// one must have been loaded before.
std::optional<CScenario> CData::getScenarioData(std::string_view) const {
    return CScenario::createByJson(tables_->m_strScenarioDataBuffer);
}

std::string CConvNode::ToString() const {
    return "{ command:" + command + ", value:" + value + ", value2:" + value2 + ", value3:" + value3 +
           ", value4:" + value4 + ", + value5 :" + value5 + ", + value6 :" + value6 +
           ", + value7 :" + value7 + ", + this.value8 :" + value8 + "}";
}

std::string CScenario::ToString() const {
    std::string text = "{\n  title:" + title + ",\n  title2:" + title2 + ",\n  nodes:[\n";
    for (const CConvNode& node : nodes) text += "    " + node.ToString() + "\n";
    return text + "  ]\n}";
}
