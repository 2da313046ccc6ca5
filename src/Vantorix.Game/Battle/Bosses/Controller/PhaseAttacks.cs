namespace Vantorix.Game;

/// <summary>
/// The attacks that a boss can use in one of its phases. The special ones are drawn from a bag, so that all of them are
/// used before any is repeated. When the bag is empty, a new one is filled.
/// </summary>
public sealed class PhaseAttacks
{
    /// <summary>The attack that is played between the others. It is never in the bag.</summary>
    internal const int MainAttack = 0;

    // The next three lists contain a number for each attack.

    /// <summary>How many bags do not contain the attack before its first appearance.</summary>
    public List<int> BagsBeforeFirstUse = [];

    /// <summary>How many bags can contain the attack; 0 for no limit.</summary>
    public List<int> MaxUses = [];

    /// <summary>How many bags in a row do not contain the attack after each one that does.</summary>
    public List<int> BagsBetweenUses = [];

    /// <summary>Attacks of the boss's body that this boss never uses. They are removed from each new bag.</summary>
    public readonly List<int> Blocked = [];

    /// <summary>The living parts that each attack needs. Attacks that do not depend on any part are missing.</summary>
    public readonly Dictionary<int, List<BossPart>> PartsByAttack = [];

    /// <summary>The attacks to draw before any is repeated.</summary>
    public readonly List<int> Bag = [];

    /// <summary>How many more bags will lack each attack. Counts down from <see cref="BagsBetweenUses"/>.</summary>
    List<int> bagsUntilNextUse = [];

    /// <summary>
    /// The attacks from which the bags are filled. Attacks are removed when their parts are dead or their last use is
    /// in the bag.
    /// </summary>
    public List<int> Available { get; private set; } = [];

    public bool HasSpecialAttacks => Available.Count >= 2;

    /// <summary>Whether all parts that fire in the main attack are dead. False if it does not depend on any.</summary>
    public bool IsMainAttackLost => PartsByAttack.GetValueOrDefault(MainAttack) is { Count: 0 };

    public void MakeAvailable(int attackCount)
    {
        Available = [.. Enumerable.Range(0, attackCount)];
        bagsUntilNextUse = [.. BagsBetweenUses];
    }

    public void AddPart(int attack, BossPart part)
    {
        if (!PartsByAttack.TryGetValue(attack, out List<BossPart>? parts))
            PartsByAttack[attack] = parts = [];
        parts.AddDistinct(part);
    }

    /// <summary>
    /// Removes a dead part. Each special attack is lost with the last part that it needs. Returns the lost attacks.
    /// </summary>
    public List<int> RemovePart(BossPart part)
    {
        List<int> lostAttacks = [];
        foreach ((int attack, List<BossPart> parts) in PartsByAttack)
        {
            bool wasLastPart = parts.Remove(part) && parts.Count == 0;
            if (wasLastPart && attack != MainAttack && Available.Remove(attack))
                lostAttacks.Add(attack);
        }
        return lostAttacks;
    }

    public void FillBag()
    {
        Bag.Clear();
        List<int> usedUp = [];
        foreach (int attack in Available)
        {
            if (attack == MainAttack || CountBagAndCheckSkipped(attack))
                continue;
            Bag.Add(attack);
            if (CountDown(MaxUses, attack) == 0)
                usedUp.Add(attack);
        }
        Available.RemoveAll(usedUp.Contains);
        Bag.RemoveAll(Blocked.Contains);
    }

    /// <summary>Counts a new bag for the attack. Returns whether the attack is left out of it.</summary>
    bool CountBagAndCheckSkipped(int attack)
    {
        // Each call counts down, so both have to be made.
        bool isInGap = CountDownGap(attack);
        bool isDelayed = CountDown(BagsBeforeFirstUse, attack) != null;
        return isInGap || isDelayed;
    }

    /// <summary>Counts down the bags between two uses of the attack. Returns whether there was one left.</summary>
    bool CountDownGap(int attack)
    {
        if (attack >= bagsUntilNextUse.Count)
            return false;
        if (bagsUntilNextUse[attack] < 1)
        {
            bagsUntilNextUse[attack] = BagsBetweenUses[attack];
            return false;
        }
        bagsUntilNextUse[attack]--;
        return true;
    }

    /// <summary>Decrements an attack's counter and returns the rest; null if the counter is unset or used up.</summary>
    static int? CountDown(List<int> counts, int attack)
    {
        if (attack >= counts.Count || counts[attack] < 1)
            return null;
        return --counts[attack];
    }

    /// <summary>Draws an attack from the bag; null if it is empty.</summary>
    public int? TakeRandomAttack()
    {
        if (Bag.Count == 0)
            return null;
        return TakeAttack(GameRandom.Range(0, Bag.Count));
    }

    /// <summary>Draws the attack that follows another one in the bag, or the first one; null if it is empty.</summary>
    public int? TakeNextAttack(int previousAttack)
    {
        if (Bag.Count == 0)
            return null;
        return TakeAttack((Bag.IndexOf(previousAttack) + 1) % Bag.Count);
    }

    int TakeAttack(int index)
    {
        int attack = Bag[index];
        Bag.RemoveAt(index);
        return attack;
    }
}
