using System.Globalization;

namespace Vantorix.Game;

/// <summary>The evolve stones found in this battle. Only the two latest kinds are shown.</summary>
public sealed class FoundStones : Component
{
    public StoneCount[] counts = [];

    int knownCount = -1;

    protected override void Update()
    {
        if (UIGameplay.instance is not { } screen || screen.foundInBattle.Count == knownCount)
            return;
        knownCount = screen.foundInBattle.Count;
        IEnumerable<TypeRewardAll> stones = screen.foundInBattle.Where(IsStone);
        IGrouping<TypeRewardAll, TypeRewardAll>[] latestFirst = [.. stones.Reverse().GroupBy(static id => id)];
        for (int i = 0; i < counts.Length; i++)
            counts[i].Show(latestFirst.ElementAtOrDefault(i));
    }

    static bool IsStone(TypeRewardAll id) => id is >= TypeRewardAll.EVOLVE_STONE_1 and <= TypeRewardAll.EVOLVE_STONE_10;
}

public sealed class StoneCount : Component
{
    public Image icon = null!;
    public Text count = null!;

    /// <summary>Shows all found stones of one kind; null hides the counter.</summary>
    public void Show(IGrouping<TypeRewardAll, TypeRewardAll>? found)
    {
        GameObject.SetActive(found != null);
        if (found == null)
            return;
        icon.Sprite = Rewards.Icon(found.Key);
        count.Value = found.Count().ToString(CultureInfo.InvariantCulture);
    }
}
