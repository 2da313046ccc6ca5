/*
 * Turns the state of the running game into lines of text that can be compared across versions.
 * Read collects the values from the game's managers and stores, the helpers for ships, drones,
 * pilots and quests supply their parts, and Describe joins a title and its values into one line.
 * EarlierVersion.AssertNothingIsLost finds lines by title and compares values as text, so titles
 * must be unique and a changed title or value name looks like a loss. The player's session has to
 * be started before Read is called.
 */
namespace Vantorix.Tests;

/// <summary>
/// Everything that a player has, has reached and has chosen. Things have the names under which they are stored, so that
/// nothing here changes with the game's texts, prices and screens.
/// </summary>
static class PlayerSummary
{
    /// <summary>
    /// The elements are evaluated from top to bottom. EndPeriodsAndTake comes last, so that
    /// whatever it changes cannot affect the values read before it; if it returns null, the line
    /// has only its title. Zeros, false and empty texts are left out, which means that a value that
    /// falls to 0 disappears from its line and is reported. A new value can be added without
    /// touching recorded texts, but renaming "stars", for example, would make every version with
    /// stars fail.
    /// </summary>
    public static string[] Read() =>
        [
            Describe(
                "Player",
                ("name", ProgressStore.GetPlayerName("")),
                ("avatar", Avatars.ChosenAvatar),
                ("account", PlayerAccount.AccountName),
                ("days", SaveData.GetInt(SaveKeys.DaysPlayed)),
                ("VIP level", VipStatus.Level),
                ("wings", EquippedLooks.GetWing())
            ),
            Describe(
                "Settings",
                ("language", LocalizationManager.Instance.CurrentLanguage),
                ("sound off", !SoundManager.Instance.IsSoundEnabled()),
                ("music off", !SoundManager.Instance.IsMusicEnabled()),
                ("holds to move", GameSettings.ShouldHoldToMove),
                ("stays above pointer", GameSettings.ShouldStayAbovePointer),
                ("docked boosters", GameSettings.AreBoosterButtonsDocked()),
                ("chat hidden", !GameSettings.IsChatShown())
            ),
            Describe(
                "Campaign",
                ("level", CampaignRecords.GetHighestOpenLevel()),
                ("stars", CampaignRecords.CountLevelStars()),
                ("victories", AchievementManager.CampaignVictories),
                ("enemies", AchievementManager.EnemiesDestroyed),
                ("mission track", MissionTrack.Kinds.Sum(MissionTrack.GetProgress)),
                ("battle pass", BattlePassManager.GetExperience())
            ),
            Describe("Daily quests", GetProgress(QuestManager.Instance.Daily)),
            Describe("Weekly quests", GetProgress(QuestManager.Instance.Weekly)),
            Describe(
                "Other modes",
                ("ship missions", Enumerable.Range(1, Mission.ShipCount).Count(CampaignRecords.IsShipMissionPassed)),
                ("skin missions", Enumerable.Range(1, Mission.ShipCount).Count(CampaignRecords.IsSkinMissionPassed)),
                ("drone missions", Enumerable.Range(1, Mission.ShipCount).Sum(CampaignRecords.GetDroneMissionSteps)),
                ("planet level", ProtectedData.Get(SaveKeys.PlanetLevel)),
                ("boss medals", CampaignRecords.GetBossMedals()),
                ("endless waves", EndlessProgress.GetMostPassedWaves()),
                ("match points", ProtectedData.Get(SaveKeys.PvpPoints)),
                ("matches won", MatchRecords.GetMatchCount(isWon: true)),
                ("universe waves", UniverseXManager.Instance.GetChapter(1).HighestWave),
                ("universe talents", UniverseXTalentTree.All.Count(UniverseXTalentTree.IsLearned))
            ),
            Describe(
                "Endless run to continue",
                ("exists", SavedEndlessRun.Exists),
                ("wave", EndlessProgress.SavedWaveIndex),
                ("ship", SavedEndlessRun.Ship),
                ("lives", SavedEndlessRun.Lives),
                ("power", SavedEndlessRun.Power),
                ("score", SavedEndlessRun.Score)
            ),
            .. Enumerable.Range(1, GameNumbers.ShipCount).Select(DescribeShip),
            .. Enumerable.Range(1, GameNumbers.DroneCount).Select(DescribeDrone),
            .. Enumerable.Range(1, GameNumbers.PilotCount).Select(DescribePilot),
            Describe(
                "Talents",
                [
                    ("trained", TalentLevels.CountTrainedLevels()),
                    ("technology steps", TechTree.Nodes.Sum(TechProgress.GetStepsDone)),
                    .. TalentLevels.Trained.Select(static talent =>
                        (StoredNames.Get(talent), (object)TalentLevels.Get(talent))
                    ),
                ]
            ),
            .. Inventory.Items.Select(static item =>
                Describe(
                    $"Expert item {StoredNames.Get((ExpertItemId)item.Id)}",
                    ("rarity", item.Rarity),
                    ("ship", item.EquippedShip),
                    ("slot", item.EquippedSlot)
                )
            ),
            Describe(
                "Pieces",
                [
                    .. Enum.GetValues<MatrixRank>()
                        .SelectMany(MatrixItem.GetItems)
                        .Select(static item => (StoredNames.Get(item.Reward), (object)item.CollectedPieces)),
                ]
            ),
            Describe(
                "Items",
                [
                    .. Enum.GetValues<RewardType>()
                        .Where(static type => type != RewardType.None)
                        .Select(static type => (StoredNames.Get(type), (object)Rewards.GetOwnedAmount(type))),
                ]
            ),
            Describe(
                "Earned before",
                [
                    .. (UnclaimedRewards.EndPeriodsAndTake()?.Entries ?? []).Select(static entry =>
                        (StoredNames.Get(entry.Id), (object)entry.Amount)
                    ),
                ]
            ),
        ];

    /// <summary>
    /// Each ship gets a line even if the player does not own it; with nothing to tell, it is just
    /// "Ship 2". An owned ship with power 3 and a second skin at level 4 has the values "owned",
    /// "power 3" and "skin 2 level 4". Experience is stored per ship, under the shared key with the
    /// ship's number appended. The cast to object gives the skin levels the tuple type that
    /// Describe takes.
    /// </summary>
    static string DescribeShip(int ship) =>
        Describe(
            $"Ship {ship}",
            [
                ("owned", Ships.IsOwned(ship)),
                ("power", Ships.GetPowerLevel(ship)),
                ("limit", Ships.GetLimitLevel(ship)),
                ("evolved", PlayerHangar.GetEvolveStage(ship)),
                ("golden level", GoldenShipStock.GetShipLevel(ship)),
                ("experience", ProtectedData.Get(SaveKeys.ShipExpertExperience + ship)),
                ("wears", EquippedLooks.GetSkin(ship)),
                .. Enumerable
                    .Range(1, GameNumbers.SkinsPerShip)
                    .Select(skin => ($"skin {skin} level", (object)PlayerHangar.GetSkinLevel(ship, skin))),
            ]
        );

    /// <summary>
    /// The level and the worn skin are read whether or not the drone is owned, so progress on a
    /// drone that is not owned also shows up.
    /// </summary>
    static string DescribeDrone(int drone) =>
        Describe(
            $"Drone {drone}",
            ("owned", Drones.IsOwned(drone)),
            ("level", PlayerHangar.GetDroneLevel(drone)),
            ("wears", EquippedLooks.GetDroneSkin(drone))
        );

    /// <summary>
    /// Captain and co-pilot are single choices, turned here into a flag on the chosen pilot's line.
    /// If the choice is lost or moves to another pilot, the word is missing from the line that had
    /// it. For co-pilots, only place 1 is looked at.
    /// </summary>
    static string DescribePilot(int pilot) =>
        Describe(
            $"Pilot {pilot}",
            ("owned", PilotManager.IsOwned(pilot)),
            ("experience", PilotManager.GetExperience(pilot)),
            ("captain", PilotManager.GetCaptain() == pilot),
            ("co-pilot", PilotManager.GetCoPilot(1) == pilot)
        );

    /// <summary>
    /// Quests are known by their position in the board's table, counted from 0: progress 5 on the
    /// fourth quest reads "number 3: 5", and quests without progress are left out. Moving quests
    /// within the table therefore shows up as a loss, even if the stored progress is unchanged.
    /// </summary>
    static (string, object)[] GetProgress(QuestBoard board) =>
        [.. board.Table.Quests.Select((_, quest) => ($"number {quest}:", (object)board.GetProgress(quest)))];

    /// <summary>Leaves out what the player does not have.</summary>
    static string Describe(string title, params (string Name, object Value)[] values) =>
        string.Join(
            Record.Separator,
            values
                .Where(static entry => entry.Value is not (0 or false or ""))
                .Select(static entry => entry.Value is true ? entry.Name : $"{entry.Name} {entry.Value}")
                .Prepend(title)
        );
}
