using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Super mode: all weapons fire at their highest level for some seconds. The equipped super wing decides what happens
/// at its end.
/// </summary>
public partial class PlayerController
{
    /// <summary>Seconds that super mode continues after the wings start to blink.</summary>
    const float SuperClosingSeconds = 2;
    const float DefaultSuperSeconds = 8;
    const float WingBlinkSeconds = 0.3f;
    const int WingBlinkCount = 4;

    public bool super;

    /// <summary>Seconds since super mode began, and its duration without and with the player's bonuses.</summary>
    public float timesuper;
    public float timeEndSuper = DefaultSuperSeconds;
    public float timeSuperFinal;

    /// <summary>
    /// Set by the first super mode of a battle and never cleared, so only that one ends with blinking wings.
    /// </summary>
    public bool checkFade;

    /// <summary>How often the blinking wings have been shown.</summary>
    public int timeFade;

    /// <summary>Scale of the large bullets, and of all bullets in super mode.</summary>
    public float bullScaleSuper = 1.3f;

    /// <summary>Damage factor of the super wing during super mode.</summary>
    public float dmgSuperWing;

    /// <summary>Factor on all damage dealt by the player's side.</summary>
    public float damageMult = 1;

    Routine? phantomWingsRoutine;

    /// <summary>What the equipped super wing does when super mode ends.</summary>
    static readonly Dictionary<int, Action<PlayerController>> WingEndEffects = new()
    {
        [SuperWing.Carnival] = static controller =>
            controller.LevelBullUp(
                GameManager.Instance.GetGameMode() is GamePlayMode.PVP or GamePlayMode.Survival ? 1 : 2
            ),
        [SuperWing.Infinity] = static controller => controller.FreezeFlyers(),
        [SuperWing.Crossfire] = static controller => controller.BurnField(),
        [SuperWing.Chrysalis] = static controller => controller.player.ActivateEvolve(false),
        [SuperWing.Phantom] = static controller => controller.ActivatePhantomSuperWings(),
        [SuperWing.Shifter] = static controller => controller.ActivateTransformWings(),
        [SuperWing.FireAndIce] = static controller =>
        {
            controller.FreezeFlyers();
            controller.BurnField();
        },
        [SuperWing.Bulwark] = static controller => controller.player.ActivateShieldHawkWingIfDown(),
        [SuperWing.Titan] = static controller => controller.player.ActivateEvolve(false),
    };

    /// <summary>Applies the two wings that work during super mode instead of at its end.</summary>
    internal void ApplySuperWingBonuses()
    {
        timeEndSuper = ItemManager.indexSuperWing == SuperWing.Seraph ? 10 : DefaultSuperSeconds;
        dmgSuperWing = ItemManager.indexSuperWing == SuperWing.Lantern ? 1.2f : 1;
    }

    public void CheckTimeSuper()
    {
        timeSuperFinal =
            timeEndSuper
            + GameManager.Instance.talentSuperValue
            + PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_SUPER_TIME]
            + ItemManager.SecondsPerWingStar * ItemManager.GetSuperWingStar(ItemManager.indexSuperWing);
        if (HasSquad(PilotSquad.SuperGirl) && GameManager.Instance.countX2SuperTime == 0)
        {
            timeSuperFinal *= 1.5f;
            GameManager.Instance.countX2SuperTime = 1;
        }
    }

    void UpdateSuper()
    {
        if (!super)
            return;
        timesuper += Time.Delta;
        if (timesuper >= timeSuperFinal && !checkFade)
        {
            checkFade = true;
            timeFade = 0;
            FadeSuper();
        }
        if (timesuper > timeSuperFinal + SuperClosingSeconds)
            EndSuper();
    }

    void EndSuper()
    {
        if (WingEndEffects.TryGetValue(ItemManager.indexSuperWing, out Action<PlayerController>? applyEffect))
            applyEffect(this);
        super = false;
        SoundManager.instance.PlaySoundFx("transform-end", 0.6f);
        if (typeBull == ShipIndex.Ship5)
            player.SetLevelLaser5(false, false);
        if (typeBull == ShipIndex.Ship10)
            player.SetLevelLaser10(false);
        RefreshPowerDisplay();
        timesuper = 0;
        player.ShowSuperWing(false, false);
        if (typeBull == ShipIndex.Ship13)
            ActivateBlade13(false, levelBull);
    }

    public void FadeSuper()
    {
        timeFade++;
        player.ShowSuperWing(true, true);
        if (timeFade < WingBlinkCount)
            Invoke(nameof(FadeSuper2), WingBlinkSeconds);
    }

    public void FadeSuper2()
    {
        player.ShowSuperWing(false, false);
        Invoke(nameof(FadeSuper), WingBlinkSeconds);
    }

    void FreezeFlyers()
    {
        player.shieldPulseIce_ps?.Play();
        foreach (Enemy enemy in GameManager.aliveEnemies)
            enemy.eFly?.BeFrozen(6);
    }

    void BurnField()
    {
        if (player.fxBurningWing != null)
            Pools.Spawn(player.fxBurningWing);
    }

    /// <summary>Raises the damage for 30 seconds, if the ship wears skin 3 or 5.</summary>
    public void ActivatePhantomSuperWings()
    {
        if (GetCurrentShipSkin() is not (3 or 5))
            return;
        StopRoutine(phantomWingsRoutine);
        phantomWingsRoutine = StartRoutine(WaitActivePhantom());
    }

    public IEnumerator WaitActivePhantom()
    {
        damageMult = 1.2f;
        player.ShowUpgradeFlash();
        yield return Wait.Seconds(30);
        damageMult = 1;
    }

    /// <summary>Drops the pickup that switches to the next ship.</summary>
    public void ActivateTransformWings()
    {
        if (typeBull == ShipIndex.Ship10 || ItemManager.isSpecialMode || ItemManager.IsPVPRandomShip())
            return;
        int pickup = typeBull + 1;
        if (pickup > BonusController.SHIP_10_INDEX)
            pickup = BonusController.TypeOfShip(Rng.Range(9, 11));
        player.shieldPulseIce_ps?.Play();
        Pools.Spawn<BonusController>("Bonus", Vector2.Zero).SetType(pickup);
    }

    internal static bool HasSquad(PilotSquad squad) => UIGameplay.instance?.pilotSquadActive == (int)squad;

    internal static void RefreshPowerDisplay()
    {
        if (PowerController.instanceExists)
            PowerController.Instance.UpdateText();
    }
}
