/*
 * Registers the tables figure, with the function constants made before measuring.
 */
#include "Bench.h"
#include "data/FunctionConst.h"
#include "data/TableBench.h"

namespace {

const Bench tablesRatio("tables_ratio", "times", [] {
    if (!funConst) FunctionConst::initInstance();
    return measureTablesRatio();
});

} // namespace
