/*
 * Builds the rows for testing Universe X and carries out their actions. The skill and level rows
 * only store a choice in static fields; the buttons and the weapon dropdown then pass it to the
 * skill manager. Other rows act directly on the ship's stats, the rewards, the chapters or the
 * balance test. Actions on skills do nothing while there is no skill manager.
 */
namespace Vantorix.Game;

/// <summary>Controls for Universe X: any skill at any level during a run, and resources outside of one.</summary>
static class UniverseXTools
{
    /// <summary>The names in the order in which <see cref="SetChosenSkillLevel"/> counts the skills.</summary>
    static readonly string[] SkillNames =
    [
        .. UniverseXSkillManager.ActiveNames,
        .. UniverseXSkillManager.PassiveNames,
        .. UniverseXSkillManager.UnofferedNames,
    ];
    /// <summary>
    /// Index into SkillNames, counted from 0 across all three groups of names.
    /// </summary>
    static int chosenSkill;
    /// <summary>
    /// Used for skills and weapons alike. It starts at 1, the low end of the slider, because 0
    /// would remove a skill.
    /// </summary>
    static int chosenSkillLevel = 1;

    /// <summary>
    /// The weapon dropdown counts from 0 but weapons from 1, so entry 0 is weapon 1. Selecting a
    /// weapon also applies the chosen level at once, while moving the level slider alone changes no
    /// weapon; "Set weapon" applies the new level to the current one.
    /// </summary>
    internal static DevRow[] CreateRows() =>
        [
            DevRow.CreateDropdown(
                "Weapon",
                UniverseXSkillManager.WeaponNames,
                static () => (int)UniverseShip.Weapon - 1,
                static value => Skills?.SetWeapon(value + 1, chosenSkillLevel)
            ),
            DevRow.CreateDropdown("Skill", SkillNames, static () => chosenSkill, static value => chosenSkill = value),
            DevRow.CreateSlider(
                "Level",
                1,
                UniverseXSkill.MaxLevel,
                static () => chosenSkillLevel,
                static value => chosenSkillLevel = (int)value
            ),
            DevRow.CreateButtons(
                ("Give", static () => SetChosenSkillLevel(chosenSkillLevel)),
                ("Remove", static () => SetChosenSkillLevel(0)),
                ("Set weapon", static () => Skills?.SetWeapon((int)UniverseShip.Weapon, chosenSkillLevel))
            ),
            DevRow.CreateButtons(
                ("Lucky enemy", static () => SpawnLuckyEnemy(tier: 0)),
                ("Rare enemy", static () => SpawnLuckyEnemy(tier: 1)),
                ("Epic enemy", static () => SpawnLuckyEnemy(tier: 2))
            ),
            DevRow.CreateSwitch(
                "Cannot die",
                static () => UniverseShip.IsImmortal,
                static on => UniverseShip.IsImmortal = on
            ),
            DevRow.CreateSlider(
                "Ship class",
                0,
                UniverseXWeapons.Count - 1,
                static () => (int)UniverseShip.ShipClass,
                static value =>
                {
                    UniverseShip.ShipClass = (UniverseXTypes.ShipClass)(int)value;
                    // The stats hold the class, and the look is updated from them afterwards if it
                    // exists.
                    UniverseXShipLook.Instance?.SetShipClass(UniverseShip.ShipClass);
                }
            ),
            DevRow.CreateButtons(
                ("Coins", static () => GrantResource(RewardType.UniverseXCoin, 1000)),
                ("Sapphires", static () => GrantResource(RewardType.UniverseXSapphire, 10)),
                ("Energy", static () => GrantResource(RewardType.UniverseXEnergy, 10))
            ),
            DevRow.CreateButtons(
                ("Unlock 10 waves", UnlockWaves),
                ("All talents", UniverseXTalentTree.LearnAllTalents),
                ("New season", static () => ProtectedData.Set(SaveKeys.UniverseSeason, 0))
            ),
            DevRow.CreateButtons(
                ("Test weapons", static () => StartBalanceTest(useRandomCards: true)),
                ("Test sets", static () => StartBalanceTest(useRandomCards: false)),
                ("Stop test", BalanceTest.StopTest)
            ),
            DevRow.CreateButtons(("Test results", static () => DevWindow.Open<BalanceReport>())),
        ];

    static UniverseXSkillManager? Skills => UniverseXSkillManager.Instance;

    static UniverseXShipStats UniverseShip => UniverseXShipStats.Instance;

    /// <summary>Starts a balance test. Reads its settings file again, because it may have been edited.</summary>
    static void StartBalanceTest(bool useRandomCards)
    {
        // The file is read before the card choice is set, so the button decides and not the file.
        // Both must be done before the test starts.
        BalanceTestOptionsFile.Instance.ReadOrCreate();
        BalanceTestOptionsFile.Instance.Options.ShouldUseRandomCards = useRandomCards;
        BalanceTest.StartTest();
    }

    /// <summary>
    /// The buttons pass tier 0 for lucky, 1 for rare and 2 for epic. Without mini waves, nothing
    /// spawns.
    /// </summary>
    static void SpawnLuckyEnemy(int tier) => UniverseXMiniWaves.Instance?.SpawnLucky(tier);

    /// <summary>Sets the level of the chosen skill. 0 removes it.</summary>
    static void SetChosenSkillLevel(int level)
    {
        if (Skills is not { } skills)
            return;
        // The groups must be joined in the same order as in SkillNames, or the index picks a
        // different skill than the name shown. With 10 active skills, for example, index 12 is the
        // third passive one. ElementAt throws if the index is beyond the last skill.
        UniverseXSkill skill = skills
            .AllActiveSkills.Concat(skills.AllPassiveSkills)
            .Concat(skills.AllUnofferedSkills)
            .ElementAt(chosenSkill);
        skills.SetSkillLevel(skill, level);
    }

    static void GrantResource(RewardType id, int amount) =>
        Rewards.Grant(id, amount, TransactionSource.UniX_Test, null);

    static void UnlockWaves()
    {
        UniverseXManager mode = UniverseXManager.Instance;
        // Keeps the chapter within those that exist. With 8 chapters and a first incomplete
        // chapter of 9, the last one, 8, is used.
        int chapter = Math.Min(mode.FirstIncompleteChapter, UniverseXManager.ChapterCount);
        // Counts on from the highest wave of that chapter, so each click adds 10: 5 becomes 15.
        mode.SetHighestWave(mode.GetChapter(chapter).HighestWave + 10, chapter);
    }
}
