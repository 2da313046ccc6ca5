namespace Vantorix.Game;

/// <summary>Circles its boss and mends the weakest of his parts. Below a fifth of its own health it mends itself first. It can be shot.</summary>
public class MGUFOBot : Component
{
    const float ReachAngle = 5, HpSwitchGap = 0.2f, SwitchInterval = 3;

    public MGBossController boss = null!;

    /// <summary>The side that fires is left alone.</summary>
    public MGBoss_Disc? disc;
    public Enemy enemy = null!;

    /// <summary>Turns it round the boss.</summary>
    public Transform arm = null!;
    public GameObject working = null!;

    /// <summary>Of the boss's health.</summary>
    public float healthShare = 0.04f;

    /// <summary>Of the part's full health, each second.</summary>
    public float repairShare = 0.035f;
    public float turnSpeed = 110;
    public MGBaseModule? currentModule;

    bool mendsItself;
    float tillCheck;

    protected override void Start() => enemy.SetHp(boss.HelperHealth(healthShare));

    static bool IsModuleRepairable(MGBaseModule part) => part.IsAlive() && !part.isDead && part.GameObject.Active && part.hp > 0 && part.CanBeMended;

    public MGBaseModule? GetModuleToRepair() =>
        boss.phaseObjects[boss.currentPhase].Where(part => IsModuleRepairable(part) && disc?.GetCurrentShotSet().modules.Contains(part) != true).MinBy(static part => part.hp / part.maxHp);

    protected override void Update()
    {
        if (!enemy.IsAlive() || enemy.hp <= 0 || boss.isPlayingDieAnim)
        {
            GameObject.SetActive(false);
            return;
        }
        mendsItself = enemy.hp < enemy.maxHp * (mendsItself ? 0.8f : 0.2f);
        tillCheck -= Time.Delta;
        if (tillCheck <= 0)
            ChooseModule();
        if (currentModule != null && !IsModuleRepairable(currentModule))
            currentModule = null;
        bool isThere = currentModule is { } part && TurnTo(part.Transform.Position);
        working.SetActive(isThere || mendsItself);
        if (mendsItself)
            enemy.health = Math.Min(enemy.maxHp, enemy.hp + repairShare / 3 * enemy.maxHp * Time.Delta);
        else if (isThere)
            currentModule!.health += currentModule.TakeGift(repairShare * currentModule.maxHp * Time.Delta);
    }

    /// <summary>Another part takes it over only when it is clearly worse off.</summary>
    void ChooseModule()
    {
        tillCheck = SwitchInterval;
        if (GetModuleToRepair() is { } weakest && (currentModule is not { } now || weakest.hp / weakest.maxHp < now.hp / now.maxHp - HpSwitchGap))
            currentModule = weakest;
    }

    bool TurnTo(Vector2 place)
    {
        float wanted = Angles.Of(place - arm.Position);
        arm.Rotation = Angles.Towards(arm.Rotation, wanted, turnSpeed * Time.Delta);
        return MathF.Abs(Angles.Delta(arm.Rotation, wanted)) <= ReachAngle;
    }
}
