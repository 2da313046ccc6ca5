namespace Vantorix.Game;

/// <summary>The settings of the <see cref="SupportMenu"/>.</summary>
public sealed class SupportSettings
{
    /// <summary>The 14 digits that open the support menu. Without them it stays closed.</summary>
    public string Code = "";

    public static SupportSettings Current => Assets.LoadShared<SupportSettings>("Settings/Support") ?? new();
}
