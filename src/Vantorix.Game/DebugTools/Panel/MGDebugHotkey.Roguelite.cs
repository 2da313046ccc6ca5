namespace Vantorix.Game;

// Controls for the roguelite mode: any skill at any level during a run, and resources outside of one.
public partial class MGDebugHotkey
{
    static readonly string[] SkillNames = [.. UniverseXCallSkill.ActiveNames, .. UniverseXCallSkill.PassiveNames, .. UniverseXCallSkill.StrikeNames];

    static int chosenSkill, skillLevel = 1;

    static UniverseXCallSkill? Skills => UniverseXCallSkill.Instance;

    static ShipStatsManager RogueShip => ShipStatsManager.Instance;

    static DevControl[] RogueliteControls() =>
    [
        DevControl.Choose("Weapon", UniverseXCallSkill.WeaponNames, static () => (int)RogueShip.Weapon - 1, static to => Skills?.SetWeapon(to + 1, skillLevel)),
        DevControl.Choose("Skill", SkillNames, static () => chosenSkill, static to => chosenSkill = to),
        DevControl.Slide("Level", 1, UniverseXSkill.MAX_LEVEL, static () => skillLevel, static to => skillLevel = (int)to),
        DevControl.Press(("Give", static () => SetSkill(skillLevel)), ("Take away", static () => SetSkill(0)), ("To weapon", static () => Skills?.SetWeapon((int)RogueShip.Weapon, skillLevel))),
        DevControl.Press(("Lucky enemy", static () => Lure(0)), ("Rare", static () => Lure(1)), ("Epic", static () => Lure(2))),
        DevControl.Switch("Undying", static () => RogueShip.IsUndying, static on => RogueShip.IsUndying = on),
        DevControl.Slide("Ship class", 0, UniverseXManager.Weapons - 1, static () => (int)RogueShip.ShipClass, static to =>
        {
            RogueShip.ShipClass = (ShipStatsManager.SHIP_CLASS)(int)to;
            ShipTransformController.Instance?.SetShipClass(RogueShip.ShipClass);
        }),
        DevControl.Press(("Coins", static () => Enrich(TypeRewardAll.X_COIN, 1000)), ("Sapphires", static () => Enrich(TypeRewardAll.X_SAPPHIRE, 10)), ("Energy", static () => Enrich(TypeRewardAll.X_ENERGY, 10))),
        DevControl.Press(("10 waves more", PassWaves), ("All talents", UniverseXTalent.UnlockAllTalent), ("New season", static () => DecodeData.Set(GAMESTATE.X_CURRENT_SEASON, 0))),
        DevControl.Press(("Test weapons", static () => TestBalance(true)), ("Test sets", static () => TestBalance(false)), ("Stop test", UniverseXTestManager.Stop)),
        DevControl.Press(("Its results", static () => DevWindow.Open<BalanceReport>())),
    ];

    /// <summary>Starts a balance test. Reads its settings file again, because it may have been edited.</summary>
    static void TestBalance(bool isRandom)
    {
        UniverseXAutoTestConfig.Instance.GetConfig();
        UniverseXAutoTestConfig.Instance.cfg.randomSkill = isRandom;
        UniverseXTestManager.NewTest();
    }

    static void Lure(int kind) => UniverseXEnemySpawner.Instance?.SpawnLucky(kind);

    static void SetSkill(int level)
    {
        if (Skills is { } host)
            host.SetSkill(host.activeSkills.Concat(host.passiveSkills).Concat(host.strikes).ElementAt(chosenSkill), level);
    }

    static void Enrich(TypeRewardAll id, int amount) => Rewards.Grant(id, amount, TransactionSource.UniX_Test, null);

    static void PassWaves()
    {
        UniverseXManager mode = UniverseXManager.Instance;
        int chapter = Math.Min(mode.HighestChapter, UniverseXManager.Chapters - 1);
        mode.SetHighestWave(mode.chapterData[chapter].HighestWave + 10, chapter);
    }
}
