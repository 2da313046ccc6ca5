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
        repairsItself = enemy.hp < enemy.maxHp * (repairsItself ? 0.8f : 0.2f);
        checkTimer -= Time.Delta;
        if (checkTimer <= 0)
            ChooseModule();
        if (currentModule != null && !IsModuleRepairable(currentModule))
            currentModule = null;
        bool isThere = currentModule is { } part && TurnTo(part.Transform.Position);
        repairEffect.SetActive(isThere || repairsItself);
        if (repairsItself)
            enemy.health = Math.Min(enemy.maxHp, enemy.hp + repairShare / 3 * enemy.maxHp * Time.Delta);
        else if (isThere)
            currentModule!.health += currentModule.AcceptRepair(repairShare * currentModule.maxHp * Time.Delta);
    }

    /// <summary>Chooses the part to repair. Switches to another one only if that is clearly weaker.</summary>
    void ChooseModule()
    {
        checkTimer = SwitchInterval;
        if (
            GetModuleToRepair() is { } weakest
            && (currentModule is not { } now || weakest.hp / weakest.maxHp < now.hp / now.maxHp - HpSwitchGap)
        )
            currentModule = weakest;
    }

    bool TurnTo(Vector2 place)
    {
        float wanted = Angles.Of(place - arm.Position);
        arm.Rotation = Angles.Towards(arm.Rotation, wanted, turnSpeed * Time.Delta);
        return MathF.Abs(Angles.Delta(arm.Rotation, wanted)) <= ReachAngle;
    }
}
