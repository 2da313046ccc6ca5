namespace Vantorix.Game;

/// <summary>The player's progress: nearly every counter of the meta game, and what the screens share during a run.</summary>
public partial class ItemManager : Component
{
    static bool _activeBoom, _activeInvi;

    /// <summary>The bomb that was brought into the battle and is not used yet.</summary>
    public static bool activeBoom
    {
        get => _activeBoom;
        set => _activeBoom = value;
    }

    /// <summary>The shield that was brought into the battle and is not used yet.</summary>
    public static bool activeInvi
    {
        get => _activeInvi;
        set => _activeInvi = value;
    }
}
