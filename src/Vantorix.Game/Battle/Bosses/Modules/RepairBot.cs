namespace Vantorix.Game;

/// <summary>
/// A repair bot that circles its boss and restores the weakest part. Below a fifth of its own health it repairs itself
/// first. It can be shot down.
/// </summary>
public class RepairBot : Component
{
    const float ReachAngle = 5;

    /// <summary>The bot switches to another part if that has lost this much more of its health.</summary>
    const float SwitchHealthGap = 0.2f;
    const float SwitchInterval = 3;

    /// <summary>The bot starts to repair itself below this fraction of its health.</summary>
    const float SelfRepairStart = 0.2f;

    /// <summary>It stops at this fraction.</summary>
    const float SelfRepairEnd = 0.8f;

    /// <summary>How many times slower the bot repairs itself than a part.</summary>
    const float SelfRepairSlowness = 3;

    public BossController Boss = null!;

    /// <summary>The parts on the firing side of this disc are not repaired.</summary>
    public BossDisc? Disc;
    public Enemy Enemy = null!;

    /// <summary>Pivot that turns the bot around the boss.</summary>
    public Transform Arm = null!;
    public GameObject RepairEffect = null!;

    /// <summary>Health of the bot, as a fraction of the boss's.</summary>
    public float HealthShare = 0.04f;

    /// <summary>Fraction of a part's full health that is repaired per second.</summary>
    public float RepairedFractionPerSecond = 0.035f;
    public float TurnSpeed = 110;
    public BossPart? CurrentPart;

    bool isRepairingItself;
    float secondsToNextChoice;

    protected override void Start() => Enemy.SetFullHealth(Boss.CalculateHelperHealth(HealthShare));

    static bool IsRepairable(BossPart part) =>
        part.Exists() && !part.IsDead && part.GameObject.IsActive && part.Health > 0 && part.CanBeRepaired;

    bool IsOnFiringSide(BossPart part) => Disc != null && Disc.GetCurrentAttackSet().PartsByState.Contains(part);

    public BossPart? FindWeakestPart() =>
        Boss.CurrentPhase.Parts.Where(part => IsRepairable(part) && !IsOnFiringSide(part)).MinBy(GetHealthFraction);

    protected override void Update()
    {
        if (!Enemy.Exists() || Enemy.Health <= 0 || Boss.IsPlayingDeathAnimation)
        {
            GameObject.SetActive(false);
            return;
        }
        isRepairingItself = Enemy.Health < Enemy.MaxHealth * (isRepairingItself ? SelfRepairEnd : SelfRepairStart);
        secondsToNextChoice -= Time.Delta;
        if (secondsToNextChoice <= 0)
            ChoosePart();
        if (CurrentPart != null && !IsRepairable(CurrentPart))
            CurrentPart = null;
        bool hasReachedPart = CurrentPart is { } part && TurnTo(part.Transform.Position);
        RepairEffect.SetActive(hasReachedPart || isRepairingItself);
        if (isRepairingItself)
            RepairItself();
        else if (hasReachedPart)
            CurrentPart!.Repair(RepairedFractionPerSecond * CurrentPart.MaxHealth * Time.Delta);
    }

    void RepairItself()
    {
        float repair = RepairedFractionPerSecond / SelfRepairSlowness * Enemy.MaxHealth * Time.Delta;
        Enemy.SetHealth(Math.Min(Enemy.MaxHealth, Enemy.Health + repair));
    }

    /// <summary>Chooses the part to repair. Switches to another one only if that is clearly weaker.</summary>
    void ChoosePart()
    {
        secondsToNextChoice = SwitchInterval;
        if (FindWeakestPart() is not { } weakest)
            return;
        if (CurrentPart == null || GetHealthFraction(weakest) < GetHealthFraction(CurrentPart) - SwitchHealthGap)
            CurrentPart = weakest;
    }

    static float GetHealthFraction(BossPart part) => part.Health / part.MaxHealth;

    /// <summary>Turns towards a position. Returns whether it is in reach.</summary>
    bool TurnTo(Vector2 position)
    {
        float angle = Angles.FromDirection(position - Arm.Position);
        Arm.Rotation = Angles.TurnTowards(Arm.Rotation, angle, TurnSpeed * Time.Delta);
        return MathF.Abs(Angles.GetShortestTurn(Arm.Rotation, angle)) <= ReachAngle;
    }
}
