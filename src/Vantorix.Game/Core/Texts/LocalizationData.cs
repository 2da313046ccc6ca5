/*
 * Carries a language file's items to LocalizationManager, which skips null keys or values.
 */
namespace Vantorix.Game;

/// <summary>A language file.</summary>
public sealed class LocalizationData
{
    public LocalizationItem[]? Items;
}

public sealed class LocalizationItem
{
    public string? Key;
    public string? Value;
}
