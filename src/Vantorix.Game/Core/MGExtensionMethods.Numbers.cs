namespace Vantorix.Game;

public static partial class MGExtensionMethods
{
    /// <summary>A total that would leave the range of whole numbers stays at its end.</summary>
    public static int AddSaturated(this int value, int add) => (int)Math.Clamp((long)value + add, int.MinValue, int.MaxValue);
}
