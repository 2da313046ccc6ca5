namespace Vantorix.Game;

public sealed class SevenDaysQuest
{
    /// <summary>Text key, where {0} is the target.</summary>
    public string TextKey = "";

    public SevenDaysQuestKind Kind;
    public int Target;
    public int Points;
    public int Crystals;
}

public sealed class SevenDaysDay
{
    public List<SevenDaysQuest> Quests = [];
}

/// <summary>A chest that opens when the player has enough points.</summary>
public sealed class SevenDaysChest
{
    public int NeededPoints;
    public Prize Prize = null!;
}

public sealed class SevenDaysTable
{
    public List<SevenDaysDay> Days = [];
    public List<SevenDaysChest> Chests = [];
}
