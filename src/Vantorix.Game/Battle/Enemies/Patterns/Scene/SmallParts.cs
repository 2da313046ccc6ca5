using System.Collections;

namespace Vantorix.Game;
