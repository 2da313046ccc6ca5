namespace Vantorix.Game;

public enum MissionKind
{
    /// <summary>With a ship in its default skin.</summary>
    Ship,

    /// <summary>With a ship in another skin.</summary>
    Skin,

    /// <summary>With a ship and a drone.</summary>
    Drone,
}

/// <summary>
/// A battle with a given ship. Most missions have a single step. Those with a drone have three, each with another skin
/// of the ship. The steps have to be passed in order, and after that the player can repeat any of them.
/// </summary>
/// <param name="Number">The number of the mission. Its ship and its drone have the same number.</param>
public sealed record Mission(MissionKind Kind, int Number)
{
    public const int ShipCount = 10;
    public const int DroneStepCount = 3;

    /// <summary>
    /// By kind of mission: the campaign level that unlocks the first one, the number of levels to the next one, and the
    /// prefix of the code.
    /// </summary>
    static readonly (int FirstLevel, int LevelsApart, string CodePrefix)[] Kinds =
    [
        (14, 5, "S"),
        (16, 5, "SS"),
        (20, 9, "D"),
    ];

    public Sprite Picture => Sprite.Load(ShipLooks.GetSpriteName(Number), ShipLooks.GetPalette(Skin));

    /// <summary>A short name for the player, such as "SS3".</summary>
    public string Code => Kinds[(int)Kind].CodePrefix + Number;

    /// <summary>The campaign level that unlocks the mission and sets the strength of its enemies.</summary>
    public int UnlockLevel => Kinds[(int)Kind].FirstLevel + Kinds[(int)Kind].LevelsApart * (Number - 1);

    public int StepCount => Kind == MissionKind.Drone ? DroneStepCount : 1;

    public int PassedSteps =>
        Kind switch
        {
            MissionKind.Ship => CampaignRecords.IsShipMissionPassed(Number) ? 1 : 0,
            MissionKind.Skin => CampaignRecords.IsSkinMissionPassed(Number) ? 1 : 0,
            _ => Math.Min(CampaignRecords.GetDroneMissionSteps(Number), DroneStepCount),
        };

    public bool IsPassed => PassedSteps >= StepCount;

    /// <summary>
    /// The step to play, from 1: the first one that is not passed, or the chosen one once all are passed. The steps of
    /// a drone mission are its difficulties.
    /// </summary>
    public int Step => StepInBattle ?? (IsPassed ? ChosenStep : PassedSteps + 1);

    /// <summary>The step that the player has chosen to repeat.</summary>
    public int ChosenStep { get; init; } = 1;

    /// <summary>
    /// Only set during a battle, so that <see cref="Step"/> stays the same when a win unlocks the next step.
    /// </summary>
    int? StepInBattle { get; init; }

    /// <summary>
    /// The skin to use. Skin missions take the best one that the player owns. Drone missions start with the default
    /// skin, which is number 0.
    /// </summary>
    public int Skin =>
        Kind switch
        {
            MissionKind.Ship => 0,
            MissionKind.Skin => BestOwnedSkin,
            _ => Step - 1,
        };

    int BestOwnedSkin
    {
        get
        {
            for (int skin = 3; skin > 1; skin--)
            {
                if (Skins.IsOwned(Number, skin))
                    return skin;
            }
            return 1;
        }
    }

    public bool IsReached => ProtectedData.Get(SaveKeys.CampaignLevel) >= UnlockLevel;

    /// <summary>What prevents the player from starting the mission, or null if nothing does.</summary>
    public string? Obstacle
    {
        get
        {
            if (!IsReached)
                return Localize(nameof(LocalizationKey.msg_pass_x_lv_campaign_first), UnlockLevel - 1);
            if (Kind == MissionKind.Drone && !Drones.IsOwned(Number))
                return Localize("txt_require_unlock", Drones.GetName(Number, 0));
            if (ProtectedData.Get(Ships.GetOwnedKey(Number)) == 0)
                return Localize("txt_require_unlock", Localize($"txt_ship{Number}_skin0"));
            if (!Skins.IsOwned(Number, Skin))
                return Localize("txt_require_unlock", Localize($"txt_ship{Number}_skin{Skin}"));
            return null;
        }
    }

    /// <summary>The same mission for the next battle, with the step that is then due.</summary>
    internal Mission ForReplay => this with { StepInBattle = null };

    /// <summary>Sets the ship, the skin and the level for the battle.</summary>
    public void SetUpBattle()
    {
        RunningMission.Begin(this with { ChosenStep = Step, StepInBattle = Step });
        BattleSkins.SetSkin(Number, Skin);
        CurrentBattle.Level = UnlockLevel;
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
    }
}
