namespace Vantorix.Game; internal static class Placeholder;
