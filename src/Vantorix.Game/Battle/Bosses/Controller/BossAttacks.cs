using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Decides which attack a boss plays next: some rounds of the main attack, and then its
/// <see cref="BossTrick">trick</see> or a special attack. Each attack is a clip. In the first phase, "P0_S0" is the
/// main attack, which repeats itself, and "P0_S1" is a special one, at whose end the animator goes back to "P0_S0".
/// </summary>
public sealed class BossAttacks(BossController boss)
{
    /// <summary>Whether the boss may switch from one attack to another.</summary>
    public bool CanSwitch = true;

    /// <summary>Rounds of the main attack after which another one may follow, and after which it must.</summary>
    public int[] MainAttackRoundsRange = [1, 2];

    /// <summary>Chance to end the main attack early, after each of its rounds.</summary>
    public float MainAttackEndChance = 0.25f;

    /// <summary>Whether special attacks are drawn at random, instead of in the order of their numbers.</summary>
    public bool IsOrderRandom = true;

    /// <summary>Played when a special attack begins.</summary>
    public string SwitchSound = "boss-switch";

    /// <summary>Played when a clip raises <see cref="BossEffectEvents.OnPlaySwitchBackSound"/>.</summary>
    public string SwitchBackSound = "";

    string currentState = "";
    int currentAttack;

    /// <summary>How often the main attack has been played since the last other one.</summary>
    public int MainAttackRounds { get; private set; }

    /// <summary>Raised before an attack is drawn. Listeners may remove attacks from the bag of the phase.</summary>
    public Signal ChoosingAttack { get; } = new();

    PhaseAttacks CurrentAttacks => boss.CurrentPhase.Attacks;

    public void BeginPhase()
    {
        MainAttackRounds = 0;
        CurrentAttacks.FillBag();
    }

    /// <summary>Called when a round of the main attack starts. Ends it at once if no part is left to fire.</summary>
    public void OnMainAttackStart()
    {
        boss.IsHeldInPlace = false;
        if (CurrentAttacks.IsMainAttackLost)
            OnMainAttackEnd();
    }

    /// <summary>Called when a round of the main attack is over. Another attack may take its place now.</summary>
    public void OnMainAttackEnd()
    {
        if (!CanSwitch || IsClipOfEarlierPhase())
            return;
        MainAttackRounds++;
        if (boss.IsJumping || boss.Trick is { ReplacesAttacks: true } || !ShouldSwitch())
            return;
        MainAttackRounds = 0;
        bool hasTrickStarted = boss.Trick?.TryStart() == true;
        if (!hasTrickStarted)
            Play();
    }

    /// <summary>
    /// Whether the current clip belongs to an earlier phase. Also true if no clip with a phase in its name is playing.
    /// </summary>
    bool IsClipOfEarlierPhase()
    {
        // The phase is the second letter, as in "P1_S0".
        string clip = boss.CurrentClipName;
        if (clip.Length < 2)
            return true;
        bool hasPhase = int.TryParse(clip.AsSpan(1, 1), NumberStyles.None, CultureInfo.InvariantCulture, out int phase);
        return !hasPhase || phase < boss.PhaseIndex;
    }

    bool ShouldSwitch()
    {
        if (!BattleManager.IsPlaying || !CurrentAttacks.HasSpecialAttacks)
            return false;
        if (MainAttackRounds >= MainAttackRoundsRange[1] || CurrentAttacks.IsMainAttackLost)
            return true;
        return MainAttackRounds >= MainAttackRoundsRange[0] && MainAttackEndChance > GameRandom.Fraction;
    }

    /// <param name="attack">The number of the attack; null for the next one from the bag.</param>
    public void Play(int? attack = null)
    {
        if (!CanSwitch || boss.Get<BossTraps>()?.TryReplaceAttack() == true)
            return;
        if ((attack ?? ChooseSpecialAttack()) is not { } number)
            return;
        currentAttack = number;
        currentState = $"P{boss.PhaseIndex}_S{number}";
        boss.BodyAnimator?.Play(currentState);
        if (number != PhaseAttacks.MainAttack && BattleManager.State != BattleState.ShipLost)
            SoundManager.Instance.PlayEffect(SwitchSound);
    }

    /// <summary>Draws the next special attack; null if none is available.</summary>
    public int? ChooseSpecialAttack()
    {
        if (CurrentAttacks.Bag.Count == 0)
            CurrentAttacks.FillBag();
        ChoosingAttack.Raise();
        return IsOrderRandom ? CurrentAttacks.TakeRandomAttack() : CurrentAttacks.TakeNextAttack(currentAttack);
    }

    /// <summary>Ends the current attack early, unless it is the main one.</summary>
    public void EndSpecialAttack()
    {
        string clip = boss.CurrentClipName;
        bool isSpecial = clip.Contains("_S") && !clip.Contains("_S0");
        if (isSpecial && currentState != "")
            boss.BodyAnimator!.Play(currentState + "_Out");
        boss.Mover?.Chase.EndLeap();
    }
}
