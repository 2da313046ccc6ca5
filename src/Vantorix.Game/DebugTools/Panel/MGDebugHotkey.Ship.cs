using System.Globalization;

namespace Vantorix.Game;

public partial class MGDebugHotkey
{
    /// <summary>
    /// <see cref="SetPlayerBonus"/> uses the pickup types of <see cref="BonusController"/>, except that ship 11 is 12
    /// and so on: its index, plus the offset below.
    /// </summary>
    const int SuperMode = BonusController.SUPER_ITEM_INDEX;
    const int LastPlainShip = BonusController.SHIP_10_INDEX;
    const int MergedShipOffset = 2;

    const int MaxSkin = 6;

    /// <summary>
    /// Key of the setting that allows the ship to die. Unless it is set, the ship survives everything while the panel
    /// exists.
    /// </summary>
    public const string CanDieKey = "enableHitBox";
    const string HittableKey = "playerColEnabled";
    const string EvolveIntervalKey = "evolveIntervalMult";
    const string ShipKey = "DebugDdShip";

    /// <summary>Number of the ship to fly in every battle. 0 leaves the choice to the game.</summary>
    public int ddShip;

    /// <summary>
    /// Skin of all ships, and power level at the start of every battle. A power of 0 leaves it to the game.
    /// </summary>
    public int tasSkin;
    public int tasPower;

    const int MaxDroneSkin = 4;

    /// <summary>Number of a drone that is always present, with its skin, power and evolve level. 0 for none.</summary>
    public int testDrone;
    public int testDroneSkin;
    public int testDronePower;
    public int testDroneEvolve;

    (int, int, int, int) shownDrone;

    static int[] powerByWave = [];

    /// <summary>
    /// Power level of the current wave, from a stored list such as "1,3,5". Null if there is no list.
    /// </summary>
    public static int? PowerOfWave =>
        powerByWave.Length == 0
            ? null
            : powerByWave[Math.Clamp(LevelManager.GetWaveIndex(), 0, powerByWave.Length - 1)];

    void ReadChoices()
    {
        powerByWave =
        [
            .. MGEncryptedData
                .GetString("testWavePower")
                .Split(',', StringSplitOptions.RemoveEmptyEntries)
                .Select(static text => ParseNumberOr(text, 0)),
        ];
        ddShip = MGEncryptedData.GetInt(ShipKey);
        ReadBossChoice();
    }

    void RestoreBattleSettings(PlayerController ship)
    {
        isGameSettingSet = true;
        ship.player.canDie = MGEncryptedData.GetInt(CanDieKey) > 0;
        if (!enableLevelBull)
            return;
        if (MGEncryptedData.HasKey(EvolveIntervalKey))
            ship.player.evolveIntervalMult = MGEncryptedData.GetFloat(EvolveIntervalKey);
        if (MGEncryptedData.HasKey(HittableKey))
            ship.player.SetHtc(MGEncryptedData.GetInt(HittableKey) > 0);
        if (tasPower > 0)
            ship.levelBull = ship.levelBulletSave = tasPower - 1;
    }

    void KeepForcedShip(PlayerController ship)
    {
        if (ddShip <= 0 || ddShip == ship.typeBull + 1)
            return;
        OnSetGunType(ddShip);
        Player.canTakeShip = false;
    }

    void KeepTestDrone(Player ship)
    {
        if (testDrone == 0 || !GameManager.isPlaying || ship.isDead)
            return;
        int index = testDrone - 1;
        (int, int, int, int) chosenDrone = (testDrone, testDroneSkin, testDronePower, testDroneEvolve);
        if (chosenDrone == shownDrone && ship.miniShip[index].Active)
            return;
        shownDrone = chosenDrone;
        ship.miniShip[index].SetActive(false);
        ItemManager.indexSkinDrone[index] = testDroneSkin;
        BonusMiniController.ShowDrone(index);
        MiniShipController drone = ship.miniShip[index].Get<MiniShipController>()!;
        drone.HoldFire();
        drone.levelPower = testDronePower;
        drone.evolveLevel = testDroneEvolve;
        drone.CheckState();
    }

    public void OnDdShipChange(int ship)
    {
        ddShip = ship;
        MGEncryptedData.SetInt(ShipKey, ship);
    }

    public void OnSetGunType(float ship)
    {
        if (!enableLevelBull || Ship == null)
            return;
        int type = (int)MathF.Floor(ship) - 1;
        MGDebug.Log(DevId.Irvath, "DEBUG set gun type: " + type);
        SetPlayerBonus(type <= LastPlainShip ? type : type + MergedShipOffset, false);
    }

    public void SetPlayerBonus(int type, bool forced)
    {
        MGDebug.Log(DevId.Irvath, "DEBUG set player bonus 1 (ship): " + type);
        if (!enableLevelBull || Ship is not { } ship)
            return;
        if (type == SuperMode)
        {
            ship.player.SuperPower(0);
        }
        else
        {
            if (type > SuperMode)
                type -= MergedShipOffset;
            MGDebug.Log(DevId.Irvath, "DEBUG set player bonus 2 (ship): " + type);
            ship.UpdateLevelBull(type);
            ship.player.ChangePlayer(type);
        }
        PlayerController.RefreshPowerDisplay();
        SoundManager.Instance.PlaySoundFx("smb_coin");
        ship.player.SpawnEffectTakeBonus();
    }

    public void OnResetGunType()
    {
        if (Ship is { } ship)
            ship.player.ChangePlayer(ship.typeBull);
    }

    public void OnActivateSuper()
    {
        if (Ship is { } ship)
            ship.player.SuperPower(0);
    }

    public void OnSetBulletLevel(float level)
    {
        if (!enableLevelBull || Ship is not { } ship)
            return;
        ship.levelBull = ship.levelBulletSave = (int)MathF.Floor(level) - 1;
        PlayerController.RefreshPowerDisplay();
    }

    /// <summary>Returns the skin of the current ship, or -1 if there is none.</summary>
    public static int GetShipSkin() => Ship is { typeBull: < 20 } ship ? ItemManager.SkinOf(ship.typeBull + 1) : -1;

    public static void SetShipSkinIndex(int shipIndex, int skinIndex) => Player.SetShipSkinIndex(shipIndex, skinIndex);

    public static void SetAllShipSkinIndex(int skinIndex)
    {
        for (int ship = 0; ship <= LastPlainShip; ship++)
            SetShipSkinIndex(ship, skinIndex);
    }

    public void OnSetShipSkin(float skin) => Ship?.player.SetShipSkin((int)skin);

    public void OnEndEditTasSkin(string text)
    {
        tasSkin = Math.Clamp(ParseNumberOr(text, 0), 0, MaxSkin);
        SetAllShipSkinIndex(tasSkin);
        OnResetGunType();
    }

    public void OnEndEditTasPower(string text) => tasPower = Math.Max(0, ParseNumberOr(text, 0));

    static int ParseNumberOr(string text, int fallback) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : fallback;

    public void OnSetShieldType(float type)
    {
        if (Ship is { } ship)
            ship.shieldType = (ShieldType)(int)MathF.Round(type);
    }

    public void SetHitbox(bool canDie)
    {
        if (!IsPlaying)
            return;
        Player.Instance.canDie = canDie;
        MGEncryptedData.SetInt(CanDieKey, canDie ? 1 : 0);
    }

    public void OnPlayerColSet(bool on)
    {
        Ship?.player.SetHtc(on);
        MGEncryptedData.SetInt(HittableKey, on ? 1 : 0);
    }

    /// <summary>Sets the evolve level. An evolution that is already running continues.</summary>
    public void OnEvolveLevelChanged(float level)
    {
        if (Ship is not { } ship)
            return;
        ItemManager.evolveLevel[ship.typeBull] = (int)MathF.Round(level);
        if (!ship.player.IsEvolving)
            ship.player.QueueEvolve(false);
    }

    public void OnEvolveDurationMultChanged(float factor) =>
        SetEvolveFactor("evolveDurationMult", factor, static (ship, value) => ship.evolveActiveDurMult = value);

    public void OnEvolveIntervalChanged(float factor) =>
        SetEvolveFactor(EvolveIntervalKey, factor, static (ship, value) => ship.evolveIntervalMult = value);

    static void SetEvolveFactor(string key, float factor, Action<Player, float> set)
    {
        factor = Math.Clamp(factor, 0.1f, 2);
        MGEncryptedData.SetFloat(key, factor);
        if (Ship is { } ship)
            set(ship.player, factor);
    }

    public void OnInstantEvolve() => Ship?.player.ActivateEvolve(true);
}
