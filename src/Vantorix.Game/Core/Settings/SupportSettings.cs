namespace Vantorix.Game;

/// <summary>What only support needs to know.</summary>
public sealed class SupportSettings
{
    /// <summary>14 digits; without them the support menu stays shut.</summary>
    public string Code = "";

    public static SupportSettings Current => Assets.Data<SupportSettings>("Settings/Support") ?? new();
}
