namespace Vantorix.Game;

/// <summary>A language file.</summary>
public sealed class LocalizationData
{
    public LocalizationItem[]? items;
}

public sealed class LocalizationItem
{
    public string? key;
    public string? value;
}
