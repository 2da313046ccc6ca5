namespace Vantorix.Game;

/// <summary>
/// A repair bot that circles its boss and restores the weakest part. Below a fifth of its own health it repairs itself
/// first. It can be shot down.
/// </summary>
public class MGUFOBot : Component
{
    const float ReachAngle = 5;
    const float HpSwitchGap = 0.2f;
    const float SwitchInterval = 3;

    /// <summary>Fractions of its own health at which the bot starts and stops repairing itself.</summary>
    const float SelfRepairStart = 0.2f;
    const float SelfRepairEnd = 0.8f;

    /// <summary>How many times slower the bot repairs itself than a part.</summary>
    const float SelfRepairSlowness = 3;

    public MGBossController boss = null!;

    /// <summary>The parts on the firing side of this disc are not repaired.</summary>
    public MGBoss_Disc? disc;
    public Enemy enemy = null!;

    /// <summary>Pivot that turns the bot around the boss.</summary>
    public Transform arm = null!;
    public GameObject repairEffect = null!;

    /// <summary>Health of the bot, as a fraction of the boss's.</summary>
    public float healthShare = 0.04f;

    /// <summary>Fraction of a part's full health that is repaired per second.</summary>
    public float repairShare = 0.035f;
    public float turnSpeed = 110;
    public MGBaseModule? currentModule;

    bool repairsItself;
    float checkTimer;

    protected override void Start() => enemy.SetHp(boss.HelperHealth(healthShare));

    static bool IsModuleRepairable(MGBaseModule part) =>
        part.IsAlive() && !part.isDead && part.GameObject.Active && part.hp > 0 && part.CanBeRepaired;

    public MGBaseModule? GetModuleToRepair() =>
        boss.phaseObjects[boss.currentPhase]
            .Where(part => IsModuleRepairable(part) && disc?.GetCurrentShotSet().modules.Contains(part) != true)
            .MinBy(static part => part.hp / part.maxHp);

    protected override void Update()
    {
        if (!enemy.IsAlive() || enemy.hp <= 0 || boss.isPlayingDieAnim)
        {
            GameObject.SetActive(false);
            return;
        }
        repairsItself = enemy.hp < enemy.maxHp * (repairsItself ? SelfRepairEnd : SelfRepairStart);
        checkTimer -= Time.Delta;
        if (checkTimer <= 0)
            ChooseModule();
        if (currentModule != null && !IsModuleRepairable(currentModule))
            currentModule = null;
        bool hasReachedPart = currentModule is { } part && TurnTo(part.Transform.Position);
        repairEffect.SetActive(hasReachedPart || repairsItself);
        if (repairsItself)
        {
            float repair = repairShare / SelfRepairSlowness * enemy.maxHp * Time.Delta;
            enemy.health = Math.Min(enemy.maxHp, enemy.hp + repair);
        }
        else if (hasReachedPart)
        {
            float repair = repairShare * currentModule!.maxHp * Time.Delta;
            currentModule.health += currentModule.AcceptRepair(repair);
        }
    }

    /// <summary>Chooses the part to repair. Switches to another one only if that is clearly weaker.</summary>
    void ChooseModule()
    {
        checkTimer = SwitchInterval;
        if (GetModuleToRepair() is not { } weakest)
            return;
        bool isClearlyWeaker =
            currentModule == null || weakest.hp / weakest.maxHp < currentModule.hp / currentModule.maxHp - HpSwitchGap;
        if (isClearlyWeaker)
            currentModule = weakest;
    }

    /// <summary>Turns towards a position. Returns whether it is in reach.</summary>
    bool TurnTo(Vector2 position)
    {
        float angle = Angles.Of(position - arm.Position);
        arm.Rotation = Angles.Towards(arm.Rotation, angle, turnSpeed * Time.Delta);
        return MathF.Abs(Angles.Delta(arm.Rotation, angle)) <= ReachAngle;
    }
}
