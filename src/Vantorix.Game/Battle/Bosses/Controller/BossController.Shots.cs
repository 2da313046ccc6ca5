namespace Vantorix.Game;

// Chooses the next attack. Each phase draws its special attacks from a bag, so that all of them are used before any is
// repeated. When the bag is empty, a new one is filled. Some settings keep an attack out of certain bags.
public partial class BossController
{
    /// <summary>The attack that is played between the others. It is never in the bag.</summary>
    internal const int MainAttack = 0;

    /// <summary>Stands for the next attack from the bag.</summary>
    internal const int AttackFromBag = -1;

    /// <summary>Number of attacks in each phase, including the main one.</summary>
    public List<int> AttackCountByPhase = [1, 1, 1];

    // The next four lists contain a list for each phase, with a number for each attack.

    /// <summary>How many bags do not contain the attack before its first appearance.</summary>
    public List<NumberList> BagsBeforeFirstUse = [];

    /// <summary>How many bags can contain the attack; 0 for no limit.</summary>
    public List<NumberList> MaxUses = [];

    /// <summary>How many bags in a row do not contain the attack after each one that does.</summary>
    public List<NumberList> BagsBetweenUses = [];

    /// <summary>How many more bags will lack the attack. Counts down from <see cref="BagsBetweenUses"/>.</summary>
    public List<List<int>> BagsUntilNextUse = [];

    public bool IsAttackOrderRandom = true;

    /// <summary>Chance to end the main attack early, after each of its rounds.</summary>
    public float MainAttackEndChance = 0.25f;

    /// <summary>Raised before an attack is drawn. Listeners may remove attacks from <see cref="AttackBag"/>.</summary>
    public Signal BeforeDrawingAttack { get; } = new();

    /// <summary>The attacks that the boss has not lost.</summary>
    public List<List<int>> AvailableAttacksByPhase = [];

    /// <summary>Attacks of the boss's body that this boss does not use.</summary>
    public readonly List<List<int>> BlockedAttacksByPhase = [];

    /// <summary>The attacks to draw before any is repeated.</summary>
    public List<int> AttackBag = [];

    /// <summary>Attacks that appear for the last time in the current bag.</summary>
    public List<int> UsedUpAttacks = [];
    public int CurrentAttack;

    /// <summary>Number of times that the main attack has been played since another one.</summary>
    public int MainAttackRounds;
    public string CurrentAttackState = "";

    void ResetBagsUntilNextUse() => BagsUntilNextUse = [.. BagsBetweenUses.Select(static gaps => gaps.Values.ToList())];

    public void CreateBlockedAttackLists()
    {
        while (BlockedAttacksByPhase.Count < AttackCountByPhase.Count)
            BlockedAttacksByPhase.Add([]);
    }

    /// <summary>Fills a new bag for the current phase.</summary>
    public void FillAttackBag()
    {
        UsedUpAttacks.Clear();
        AttackBag = [];
        if (CurrentPhase >= AvailableAttacksByPhase.Count)
            return;
        foreach (int attack in AvailableAttacksByPhase[CurrentPhase])
        {
            if (attack != MainAttack && CountBagAndCheckDue(attack))
                AttackBag.Add(attack);
        }
        AvailableAttacksByPhase[CurrentPhase].RemoveAll(UsedUpAttacks.Contains);
        RemoveBlockedAttacks();
    }

    /// <summary>Counts a new bag for the attack. Returns whether the bag contains it.</summary>
    bool CountBagAndCheckDue(int attack)
    {
        // Each call counts down, so both have to be made.
        bool isInGap = CountDownGap(attack);
        bool isDelayed = CountDown(BagsBeforeFirstUse, attack) != null;
        if (isInGap || isDelayed)
            return false;
        if (CountDown(MaxUses, attack) == 0)
            UsedUpAttacks.Add(attack);
        return true;
    }

    /// <summary>Counts a bag between two uses of the attack. Returns false if it is time for the next use.</summary>
    bool CountDownGap(int attack)
    {
        if (CurrentPhase >= BagsBetweenUses.Count || attack >= BagsBetweenUses[CurrentPhase].Values.Count)
            return false;
        List<int> gaps = BagsUntilNextUse[CurrentPhase];
        if (gaps[attack] < 1)
        {
            gaps[attack] = BagsBetweenUses[CurrentPhase].Values[attack];
            return false;
        }
        gaps[attack]--;
        return true;
    }

    /// <summary>Decrements an attack's counter and returns the rest; null if the counter is unset or used up.</summary>
    int? CountDown(List<NumberList> counts, int attack)
    {
        if (
            CurrentPhase >= counts.Count
            || attack >= counts[CurrentPhase].Values.Count
            || counts[CurrentPhase].Values[attack] < 1
        )
            return null;
        return --counts[CurrentPhase].Values[attack];
    }

    public void RemoveBlockedAttacks()
    {
        if (CurrentPhase < BlockedAttacksByPhase.Count)
            AttackBag.RemoveAll(BlockedAttacksByPhase[CurrentPhase].Contains);
    }

    /// <summary>Draws an attack from the bag; -1 if none is available.</summary>
    public int DrawAttack()
    {
        if (AttackBag.Count == 0)
            FillAttackBag();
        BeforeDrawingAttack.Raise();
        if (AttackBag.Count == 0)
            return -1;
        int nextIndex = (AttackBag.IndexOf(CurrentAttack) + 1) % AttackBag.Count;
        int index = IsAttackOrderRandom ? GameRandom.Range(0, AttackBag.Count) : nextIndex;
        int attack = AttackBag[index];
        AttackBag.RemoveAt(index);
        return attack;
    }

    /// <param name="attack">The number of the attack, or <see cref="AttackFromBag"/>.</param>
    public void PlayAttack(int attack)
    {
        if (!CanSwitchAttacks || TrySendTrap())
            return;
        if (attack < 0)
            attack = DrawAttack();
        bool isBagEmpty = attack < 0;
        if (isBagEmpty)
            return;
        CurrentAttack = attack;
        CurrentAttackState = $"P{CurrentPhase}_S{attack}";
        BodyAnimator?.Play(CurrentAttackState);
        if (attack != MainAttack && BattleManager.State != BattleState.ShipLost)
            SoundManager.Instance.PlayEffect(SwitchSound);
    }

    /// <summary>Ends the current attack early, unless it is the main one.</summary>
    public void PlayAttackEndState()
    {
        string clip = CurrentClipName;
        bool isOtherThanMainAttack = clip.Contains("_S") && !clip.Contains("_S0");
        if (isOtherThanMainAttack && CurrentAttackState != "")
            BodyAnimator!.Play(CurrentAttackState + "_Out");
        mover?.EndLeap();
    }

    public void StopAllGuns()
    {
        foreach (PatternGun gun in AllGuns)
            gun.StopShooting();
    }

    public void DisableAllShots()
    {
        foreach (BaseShot shot in AllShots)
        {
            if (!shot.Exists())
                continue;
            shot.StopAllRoutines();
            shot.Enabled = false;
        }
    }

    public void DisableMovement()
    {
        if (mover != null)
            mover.Enabled = false;
        if (turner != null)
            turner.Enabled = false;
    }
}
