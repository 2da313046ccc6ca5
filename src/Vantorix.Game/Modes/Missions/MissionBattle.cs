/*
 * Adapts a mission to the loadout by presenting its steps as difficulties. The choice is held in
 * SelectedDifficulty, and the pictures, rewards and battle setup read it through SelectedMission,
 * so they follow what the player selects.
 */
namespace Vantorix.Game;

/// <summary>A mission, as the loadout shows it. Once all steps are passed, the player can choose one of them.</summary>
sealed class MissionBattle : SideBattle
{
    readonly Mission mission;

    public MissionBattle(Mission mission)
        : base(BattleMode.Missions)
    {
        this.mission = mission;
        // Starts at the step that is due: with one of three steps passed, this is 2.
        SelectedDifficulty = mission.Step;
    }

    /// <summary>
    /// ChosenStep only counts once all steps are passed. Until then, Mission.Step stays at the
    /// first unpassed one, whatever is selected here.
    /// </summary>
    Mission SelectedMission => mission with { ChosenStep = SelectedDifficulty };

    public override string Title => Localize("txt_mission", mission.Code);
    public override string Description => Localize("ship_mission_" + mission.Kind);
    public override bool HasDifficulties => mission.Kind == MissionKind.Drone;
    public override bool CanChooseDifficulty => mission.IsPassed;
    public override string? SelectionKey => null;
    public override bool AllowsBoosters => mission.Kind != MissionKind.Drone;

    public override Sprite[] ShipPictures
    {
        get
        {
            Sprite ship = SelectedMission.Picture;
            return mission.Kind == MissionKind.Drone
                ? [ship, Sprite.Load($"drones/drone-{mission.Number:00}")]
                : [ship];
        }
    }

    public override IEnumerable<PossibleReward> PossibleRewards =>
        MissionRewards.GetNextPrizes(SelectedMission).Select(static prize => new PossibleReward(prize));

    public override void SetUpBattle() => SelectedMission.SetUpBattle();
}
