namespace Vantorix.Game;

/// <summary>
/// The three difficulties. Levels and bosses of the campaign, daily challenges and missions share them. They count from
/// 1, as in the names of bosses.
/// </summary>
public static class Difficulties
{
    public const int Normal = 1;
    public const int Hard = 2;
    public const int Crazy = 3;
    public const int Count = 3;

    public static int Clamp(int difficulty) => Math.Clamp(difficulty, Normal, Crazy);

    public static string GetName(int difficulty) =>
        Localize(
            difficulty switch
            {
                <= Normal => LocalizationKey.btn_medium,
                Hard => LocalizationKey.btn_hard,
                _ => LocalizationKey.title_crazy_mode,
            }
        );

    public static Color GetColor(int difficulty) =>
        difficulty switch
        {
            <= Normal => Color.FromHex("#7CF29A"),
            Hard => Color.FromHex("#FFD45A"),
            _ => Color.FromHex("#FF8A7A"),
        };

    /// <summary>
    /// Returns the difficulty as most saved values, messages and reports contain it, which count from 0.
    /// </summary>
    public static int ToStored(int difficulty) => difficulty - 1;

    /// <summary>Returns the difficulty of a saved value. See <see cref="ToStored"/>.</summary>
    public static int FromStored(int stored) => stored + 1;
}
