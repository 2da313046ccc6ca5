namespace Vantorix.Game;

public static partial class Rewards
{
    /// <summary>
    /// For each reward id, the name of the sprite. An "@" and the name of a palette may follow. Null until first used.
    /// </summary>
    static Dictionary<string, string>? iconNames;

    /// <summary>Returns the icon of an item; null if the id has none.</summary>
    public static Sprite? FindIcon(RewardType id)
    {
        iconNames ??= (Assets.ReadText("Tables/RewardIcons") ?? "")
            .Split('\n')
            .Select(static line =>
                line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            )
            .Where(static words => words.Length == 2 && words[0] != "#")
            .ToDictionary(static words => words[0], static words => words[1]);
        if (!iconNames.TryGetValue(StoredNames.Get(id), out string? icon))
            return null;
        string[] spriteAndPalette = icon.Split('@');
        return Sprite.Load(spriteAndPalette[0], spriteAndPalette.ElementAtOrDefault(1));
    }

    /// <summary>Returns the errors in the table of icons, for the data check.</summary>
    public static IEnumerable<string> FindIconErrors()
    {
        // Loads the table.
        FindIcon(RewardType.None);
        return iconNames!
            .Where(static row => !Sprite.Exists(row.Value.Split('@')[0]))
            .Select(static row => $"Tables/RewardIcons.txt: {row.Key}: there is no sprite \"{row.Value}\"")
            .Concat(
                Enum.GetValues<RewardType>()
                    .Where(static id => id != RewardType.None)
                    .Select(static id => StoredNames.Get(id))
                    .Except(iconNames!.Keys)
                    .Select(static name => $"Tables/RewardIcons.txt: {name} has no icon")
            );
    }

    /// <summary>Formats gold and event coins as a plain number, and everything else as "x3".</summary>
    /// <param name="unlocked">The text for an amount of 0, which means that the item is unlocked.</param>
    public static string FormatAmount(RewardType id, int amount, string unlocked)
    {
        if (amount == 0)
            return unlocked;
        string sign = id is RewardType.Gold or RewardType.EventCoin ? "" : "x";
        return sign + FormatNumber(amount);
    }
}
