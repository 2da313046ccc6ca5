/*
 * Builds the controls for the roguelite mode and carries out their actions. The skill dropdown and
 * level slider only store a choice in static fields; the Give button and the weapon controls read
 * it later. Skill, weapon and enemy actions do nothing while their singleton is null. Other
 * buttons grant resources, advance the wave record or start and stop balance tests.
 */
namespace Vantorix.Game;

// Controls for the roguelite mode: any skill at any level during a run, and resources outside of one.
public partial class MGDebugHotkey
{
    /// <summary>
    /// The position in this list is the chosen skill, so the order must match the active, passive
    /// and strike skills that SetSkill joins. With 8 active names, position 8 is the first passive
    /// skill.
    /// </summary>
    static readonly string[] SkillNames =
    [
        .. UniverseXCallSkill.ActiveNames,
        .. UniverseXCallSkill.PassiveNames,
        .. UniverseXCallSkill.UnofferedNames,
    ];

    static int chosenSkill;
    /// <summary>
    /// Shared by skills and weapons. The slider starts at 1, because level 0 is what the Remove
    /// button passes.
    /// </summary>
    static int skillLevel = 1;

    static UniverseXCallSkill? Skills => UniverseXCallSkill.Instance;

    static ShipStatsManager RogueShip => ShipStatsManager.Instance;

    /// <summary>
    /// The weapon dropdown counts from 0 but weapons from 1, so its handlers subtract or add 1: the
    /// first option sets weapon 1.
    /// </summary>
    static DevControl[] RogueliteControls() =>
        [
            DevControl.Dropdown(
                "Weapon",
                UniverseXCallSkill.WeaponNames,
                static () => (int)RogueShip.Weapon - 1,
                static value => Skills?.SetWeapon(value + 1, skillLevel)
            ),
            DevControl.Dropdown("Skill", SkillNames, static () => chosenSkill, static value => chosenSkill = value),
            DevControl.Slider(
                "Level",
                1,
                UniverseXSkill.MAX_LEVEL,
                static () => skillLevel,
                static value => skillLevel = (int)value
            ),
            DevControl.Buttons(
                ("Give", static () => SetSkill(skillLevel)),
                ("Remove", static () => SetSkill(0)),
                ("Set weapon", static () => Skills?.SetWeapon((int)RogueShip.Weapon, skillLevel))
            ),
            DevControl.Buttons(
                ("Lucky enemy", static () => SpawnLuckyEnemy(0)),
                ("Rare enemy", static () => SpawnLuckyEnemy(1)),
                ("Epic enemy", static () => SpawnLuckyEnemy(2))
            ),
            DevControl.Switch("Cannot die", static () => RogueShip.IsUndying, static on => RogueShip.IsUndying = on),
            DevControl.Slider(
                "Ship class",
                0,
                UniverseXManager.WeaponCount - 1,
                static () => (int)RogueShip.ShipClass,
                static value =>
                {
                    // The stats are set first and then passed to the ship's visible controller,
                    // which may not exist.
                    RogueShip.ShipClass = (ShipStatsManager.SHIP_CLASS)(int)value;
                    ShipTransformController.Instance?.SetShipClass(RogueShip.ShipClass);
                }
            ),
            DevControl.Buttons(
                ("Coins", static () => Grant(TypeRewardAll.X_COIN, 1000)),
                ("Sapphires", static () => Grant(TypeRewardAll.X_SAPPHIRE, 10)),
                ("Energy", static () => Grant(TypeRewardAll.X_ENERGY, 10))
            ),
            DevControl.Buttons(
                ("Unlock 10 waves", PassWaves),
                ("All talents", UniverseXTalent.UnlockAllTalent),
                ("New season", static () => DecodeData.Set(SaveKeys.X_CURRENT_SEASON, 0))
            ),
            DevControl.Buttons(
                ("Test weapons", static () => TestBalance(true)),
                ("Test sets", static () => TestBalance(false)),
                ("Stop test", UniverseXTestManager.Stop)
            ),
            DevControl.Buttons(("Test results", static () => DevWindow.Open<BalanceReport>())),
        ];

    /// <summary>Starts a balance test. Reads its settings file again, because it may have been edited.</summary>
    static void TestBalance(bool isRandom)
    {
        // Must come before the next line, so that the choice of random skills is made on the
        // settings just read and not on earlier ones.
        UniverseXAutoTestConfig.Instance.GetConfig();
        UniverseXAutoTestConfig.Instance.cfg.randomSkill = isRandom;
        UniverseXTestManager.NewTest();
    }

    static void SpawnLuckyEnemy(int kind) => UniverseXEnemySpawner.Instance?.SpawnLucky(kind);

    static void SetSkill(int level)
    {
        if (Skills is not { } skills)
            return;
        // Joins the three groups in the order of SkillNames. ElementAt throws if they hold fewer
        // skills than there are names.
        UniverseXSkill skill = skills
            .activeSkills.Concat(skills.passiveSkills)
            .Concat(skills.strikes)
            .ElementAt(chosenSkill);
        skills.SetSkill(skill, level);
    }

    /// <summary>
    /// Takes the same route as other rewards, marked with a test source.
    /// </summary>
    static void Grant(TypeRewardAll id, int amount) => Rewards.Grant(id, amount, TransactionSource.UniX_Test, null);

    static void PassWaves()
    {
        UniverseXManager mode = UniverseXManager.Instance;
        // HighestChapter can lie past the last chapter, so it is limited to a valid index: with 5
        // chapters, a value of 5 becomes 4.
        int chapter = Math.Min(mode.HighestChapter, UniverseXManager.ChapterCount - 1);
        // Adds to that chapter's own record, so each click goes further: wave 12 asks for 22, not
        // for 10.
        mode.SetHighestWave(mode.chapterData[chapter].HighestWave + 10, chapter);
    }
}
