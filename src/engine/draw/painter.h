#pragma once

#include "engine/render/shape.h"
