using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A drone that flies beside the ship for a while and attacks on its own. A battle has one of each of the ten kinds,
/// and two can fly at the same time. It is not a child of the ship's object, so that it outlives the ship.
/// </summary>
public partial class MiniShipController : Component
{
    public const int Left = 1;
    public const int Right = 2;
    public const int MaxPower = 10;
    public const float shotVolume = 0.5f;

    const float Endless = 100_000;
    const float BossRushLifetime = 1_000_000;

    /// <summary>The kind of drone, such as <see cref="Gunner"/>. It is also the drone's number.</summary>
    public int typeMiniShip = Gunner;

    /// <summary>0 to 10.</summary>
    public int levelPower;
    public int evolveLevel;

    /// <summary>The drone's place beside the ship: <see cref="Left"/>, <see cref="Right"/>, or 0 for none.</summary>
    public int posOrder;

    /// <summary>Seconds until the drone leaves, and the number of seconds with which it started.</summary>
    public float timeLife;
    public float timeCurrent;
    public DroneLook look = null!;
    public int indexSkinActive = -1;

    public static int SkinOf(int drone) => ItemManager.indexSkinDrone[drone - 1];

    int Skin => SkinOf(typeMiniShip);

    static GameManager Battle => GameManager.Instance;

    /// <summary>Whether the player is trying out something from the hangar in this battle.</summary>
    static bool isTrial => Battle.isCampaign && GameManager.levelScene == 0 && !ItemManager.isSpecialDrone;

    /// <summary>
    /// Whether the battle is about a single drone, in a mission or on trial. Other drones can then only join it on its
    /// right.
    /// </summary>
    internal static bool isSingleDroneBattle =>
        ItemManager.isSpecialDrone || (isTrial && ItemManager.miniShipTryNow != 0);

    static bool fightsAtFullPower =>
        ItemManager.isPvpFullSkill
        || (Battle.survival && !Battle.isMasterLeague)
        || UIGameplay.instance is { isSaveSpecial: true };

    protected override void OnEnable()
    {
        isSound = isFly = isFly8 = false;
        evolveLevel = ItemManager.GetDroneUnlockEvolve(typeMiniShip);
        levelPower = Math.Min(ItemManager.GetPowerMiniShip(typeMiniShip), MaxPower);
        ApplySkin(Skin);
        BeginLife();
        if (ItemManager.isSpecialDrone)
            levelPower = Math.Min(levelPower + Player.Instance.savePowerDrone, MaxPower);
        if (fightsAtFullPower)
            levelPower = MaxPower;
        sec = 0;
        Arrive();
        CheckState();
    }

    void BeginLife()
    {
        if (isTrial)
        {
            levelPower = MaxPower;
            bool isTried = ItemManager.miniShipTryNow == typeMiniShip;
            if (isTried)
                Battle.miniLeft = typeMiniShip;
            timeLife = isTried ? Endless : CalculatorDroneTime();
        }
        else
        {
            timeLife = Battle.bossRush ? BossRushLifetime : CalculatorDroneTime();
        }
        look.ShowTimeLeft(1);
    }

    /// <summary>Calculates how many seconds the drone stays if it arrives now.</summary>
    public float CalculatorDroneTime()
    {
        timeCurrent = GameNumbers.LIFE_TIME_MINI;
        if (!ItemManager.isPvpFullSkill)
        {
            timeCurrent += Battle.talentDroneTimeValue;
            timeCurrent += Pilot(PilotSkill.INCREASE_DRONE_TIME);
            timeCurrent += GetDroneEvolveBonusTime(evolveLevel);
        }
        return timeCurrent;
    }

    static float Pilot(PilotSkill skill) => PilotManager.Instance.pilotIndex[(int)skill];

    public void ApplySkin(int index)
    {
        if (index == indexSkinActive)
            return;
        indexSkinActive = index;
        DroneLooks.ApplySkin(this, index);
    }

    protected override void Update()
    {
        float delta = Time.Delta;
        if (delta <= 0)
            return;
        timeLife -= delta;
        if (timeLife <= 0 || Player.Instance.isDead)
        {
            Leave();
            return;
        }
        if (!ItemManager.isSpecialDrone && !isTrial)
            look.ShowTimeLeft(timeLife / timeCurrent);
        if (GameManager.state == GameManager.State.GameOver)
        {
            FlyAway();
            return;
        }
        Follow();
        if (GameManager.IsDecided)
            HoldFire();
        else
            UpdateWeapons(delta);
    }

    protected override void OnDisable()
    {
        StopAllRoutines();
        Tweens.KillAll(Transform);
        HoldFire();
        if (GameManager.hasInstance)
            FreePlace();
        posOrder = 0;
    }

    void FreePlace()
    {
        GameManager battle = Battle;
        if (posOrder == Right)
            battle.miniRight = 0;
        else if (posOrder == Left)
            battle.miniLeft = 0;
        if (battle.miniLeft == 0 && battle.miniRight == 0)
            battle.replaceTurn = 0;
    }
}
