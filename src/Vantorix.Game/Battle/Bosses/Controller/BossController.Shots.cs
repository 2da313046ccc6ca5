namespace Vantorix.Game;

// Chooses the next shot. Each phase draws its special shots from a bag, so that all of them are used before any is
// repeated. When the bag is empty, a new one is filled. Some settings keep a shot out of certain bags.
public partial class BossController
{
    /// <summary>The shot that is played between the others. It is never in the bag.</summary>
    internal const int MainShot = 0;

    /// <summary>Stands for the next shot from the bag.</summary>
    internal const int ShotFromBag = -1;

    /// <summary>Number of shots in each phase, including the main one.</summary>
    public List<int> ShotCountByPhase = [1, 1, 1];

    // The next four lists contain a list for each phase, with a number for each shot.

    /// <summary>How many bags do not contain the shot before its first appearance.</summary>
    public List<NumberList> BagsBeforeFirstUse = [];

    /// <summary>How many bags can contain the shot; 0 for no limit.</summary>
    public List<NumberList> MaxUses = [];

    /// <summary>How many bags in a row do not contain the shot after each one that does.</summary>
    public List<NumberList> BagsBetweenUses = [];

    /// <summary>How many more bags will not contain the shot. Counts down from <see cref="BagsBetweenUses"/>.</summary>
    public List<List<int>> BagsUntilNextUse = [];

    public bool IsShotOrderRandom = true;

    /// <summary>Chance to end the main shot early, after each of its rounds.</summary>
    public float MainShotEndChance = 0.25f;

    /// <summary>Raised before a shot is drawn. Listeners may remove shots from <see cref="ShotBag"/>.</summary>
    public Signal BeforeDrawingShot { get; } = new();

    /// <summary>The shots that the boss has not lost.</summary>
    public List<List<int>> AvailableShotsByPhase = [];

    /// <summary>Shots of the boss's body that this boss does not use.</summary>
    public readonly List<List<int>> BlockedShotsByPhase = [];

    /// <summary>The shots to draw before any is repeated.</summary>
    public List<int> ShotBag = [];

    /// <summary>Shots that appear for the last time in the current bag.</summary>
    public List<int> UsedUpShots = [];
    public int CurrentShot;

    /// <summary>Number of times that the main shot has been played since another one.</summary>
    public int MainShotRounds;
    public string CurrentShotState = "";

    void ResetBagsUntilNextUse() => BagsUntilNextUse = [.. BagsBetweenUses.Select(static gaps => gaps.Values.ToList())];

    public void CreateBlockedShotLists()
    {
        while (BlockedShotsByPhase.Count < ShotCountByPhase.Count)
            BlockedShotsByPhase.Add([]);
    }

    /// <summary>Fills a new bag for the current phase.</summary>
    public void FillShotBag()
    {
        UsedUpShots.Clear();
        ShotBag = [];
        if (CurrentPhase >= AvailableShotsByPhase.Count)
            return;
        foreach (int shot in AvailableShotsByPhase[CurrentPhase])
        {
            if (shot != MainShot && CountBagAndCheckDue(shot))
                ShotBag.Add(shot);
        }
        AvailableShotsByPhase[CurrentPhase].RemoveAll(UsedUpShots.Contains);
        RemoveBlockedShots();
    }

    /// <summary>Counts a new bag for the shot. Returns whether the bag contains it.</summary>
    bool CountBagAndCheckDue(int shot)
    {
        // Each call counts down, so both have to be made.
        bool isInGap = CountDownGap(shot);
        bool isDelayed = CountDown(BagsBeforeFirstUse, shot) != null;
        if (isInGap || isDelayed)
            return false;
        if (CountDown(MaxUses, shot) == 0)
            UsedUpShots.Add(shot);
        return true;
    }

    /// <summary>Counts a bag between two uses of the shot. Returns false if it is time for the next use.</summary>
    bool CountDownGap(int shot)
    {
        if (CurrentPhase >= BagsBetweenUses.Count || shot >= BagsBetweenUses[CurrentPhase].Values.Count)
            return false;
        List<int> gaps = BagsUntilNextUse[CurrentPhase];
        if (gaps[shot] < 1)
        {
            gaps[shot] = BagsBetweenUses[CurrentPhase].Values[shot];
            return false;
        }
        gaps[shot]--;
        return true;
    }

    /// <summary>Decrements a shot's counter and returns the rest; null if the counter is unset or used up.</summary>
    int? CountDown(List<NumberList> counts, int shot)
    {
        if (
            CurrentPhase >= counts.Count
            || shot >= counts[CurrentPhase].Values.Count
            || counts[CurrentPhase].Values[shot] < 1
        )
            return null;
        return --counts[CurrentPhase].Values[shot];
    }

    public void RemoveBlockedShots()
    {
        if (CurrentPhase < BlockedShotsByPhase.Count)
            ShotBag.RemoveAll(BlockedShotsByPhase[CurrentPhase].Contains);
    }

    /// <summary>Draws a shot from the bag; -1 if none is available.</summary>
    public int DrawShot()
    {
        if (ShotBag.Count == 0)
            FillShotBag();
        BeforeDrawingShot.Raise();
        if (ShotBag.Count == 0)
            return -1;
        int nextIndex = (ShotBag.IndexOf(CurrentShot) + 1) % ShotBag.Count;
        int index = IsShotOrderRandom ? GameRandom.Range(0, ShotBag.Count) : nextIndex;
        int shot = ShotBag[index];
        ShotBag.RemoveAt(index);
        return shot;
    }

    /// <param name="shot">The number of the shot, or <see cref="ShotFromBag"/>.</param>
    public void PlayShot(int shot)
    {
        if (!CanSwitchShots || TrySendTrap())
            return;
        if (shot < 0)
            shot = DrawShot();
        bool isBagEmpty = shot < 0;
        if (isBagEmpty)
            return;
        CurrentShot = shot;
        CurrentShotState = $"P{CurrentPhase}_S{shot}";
        BodyAnimator?.Play(CurrentShotState);
        if (shot != MainShot && BattleManager.State != BattleManager.BattleState.ShipLost)
            SoundManager.Instance.PlayEffect(SwitchSound);
    }

    /// <summary>Ends the current shot early, unless it is the main one.</summary>
    public void PlayShotEndState()
    {
        string clip = CurrentClipName;
        bool isOtherThanMainShot = clip.Contains("_S") && !clip.Contains("_S0");
        if (isOtherThanMainShot && CurrentShotState != "")
            BodyAnimator!.Play(CurrentShotState + "_Out");
        mover?.EndLeap();
    }

    public void StopAllGuns()
    {
        foreach (ShotController gun in AllGuns)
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
