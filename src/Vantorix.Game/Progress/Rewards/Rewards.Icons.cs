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
        if (FindNumberedIcon(RewardFamily.Of(id)) is { } numberedIcon)
            return numberedIcon;
        if (Talent.Find(id) is { } talent)
            return talent.LoadIcon();
        iconNames ??= ReadIconNames();
        if (!iconNames.TryGetValue(StoredNames.Get(id), out string? icon))
            return null;
        string[] spriteAndPalette = icon.Split('@');
        return Sprite.Load(spriteAndPalette[0], spriteAndPalette.ElementAtOrDefault(1));
    }

    static Dictionary<string, string> ReadIconNames() =>
        (Assets.ReadText("Tables/RewardIcons") ?? "")
            .Split('\n')
            .Select(static line =>
                line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            )
            .Where(static words => words.Length == 2 && words[0] != "#")
            .ToDictionary(static words => words[0], static words => words[1]);

    /// <summary>
    /// Ships, skins and other items with a number look as they do in battle. Returns null for all others.
    /// </summary>
    static Sprite? FindNumberedIcon(RewardFamily family)
    {
        int number = family.Number;
        return family.Name switch
        {
            RewardFamily.Ship or RewardFamily.ExtraShip => LoadShip(number, palette: null),
            RewardFamily.ShipSkin => LoadShip(number, ShipLooks.GetPalette(family.SecondNumber)),
            RewardFamily.FestiveCostume => LoadShip(number, "costume-festive"),
            RewardFamily.SportCostume => LoadShip(number, "costume-sport"),
            RewardFamily.WinterCostume => LoadShip(number, "costume-winter"),
            RewardFamily.GoldenShip => LoadShip(number, "golden"),
            RewardFamily.GoldenShipPart => Sprite.Load("icons/golden-part"),
            RewardFamily.DroneSkin => Sprite.Load(
                $"drones/drone-{number:00}",
                ShipLooks.GetPalette(family.SecondNumber)
            ),
            RewardFamily.Wings => Sprite.Load($"wings/wing-{number:00}"),
            RewardFamily.Pilot => Sprite.Load($"pilots/pilot-{number:00}"),
            RewardFamily.EvolveStone => Sprite.Load($"icons/stone-{number:00}"),
            RewardFamily.TwinPower => Sprite.Load("pickups/twin-power"),
            _ => null,
        };
    }

    static Sprite LoadShip(int ship, string? palette) => Sprite.Load(ShipLooks.GetSpriteName(ship), palette);

    /// <summary>Returns the errors in the table of icons, for the data check.</summary>
    public static IEnumerable<string> FindIconErrors()
    {
        // This also loads the table.
        string[] missing =
        [
            .. Enum.GetValues<RewardType>()
                .Where(static id => id != RewardType.None && FindIcon(id) == null)
                .Select(static id => $"Tables/RewardIcons.txt: {StoredNames.Get(id)} has no icon"),
        ];
        return iconNames!
            .Where(static row => !Sprite.Exists(row.Value.Split('@')[0]))
            .Select(static row => $"Tables/RewardIcons.txt: {row.Key}: there is no sprite \"{row.Value}\"")
            .Concat(missing);
    }

    /// <summary>Formats gold and event coins as a plain number, and everything else as "x3".</summary>
    /// <param name="unlockedText">The text for an amount of 0, which means that the item is unlocked.</param>
    public static string FormatAmount(RewardType id, int amount, string unlockedText)
    {
        if (amount == 0)
            return unlockedText;
        string sign = id is RewardType.Gold or RewardType.EventCoin ? "" : "x";
        return sign + FormatNumber(amount);
    }
}
