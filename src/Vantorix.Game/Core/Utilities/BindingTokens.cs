namespace Vantorix.Game;

/// <summary>Creates the ids that link all log entries which one action of the player caused.</summary>
public static class BindingTokens
{
    /// <summary>
    /// Stands for a missing token where no action of the player caused the change; see
    /// <see cref="Inventory.SetSkinUnlocked"/>. The log contains this text, so it must stay as it is.
    /// </summary>
    internal const string Missing = "TODOSessionRunner";

    /// <summary>Not <see cref="GameRandom"/>, because tokens must not change the random numbers of the game.</summary>
    static readonly Random RandomNumbers = new();

    /// <summary>Returns a token that links all changes caused by one player action.</summary>
    public static string Create() => RandomNumbers.Next().ToString("x");
}
