namespace Vantorix.Game;

/// <summary>With a ship in its default skin, with one in another skin, or with a drone.</summary>
public enum MissionKind
{
    Ship,
    Skin,
    Drone,
}

/// <summary>A battle with a given ship. Missions with a drone have three steps, each in another skin.</summary>
public sealed record Mission(MissionKind Kind, int Number)
{
    public const int ShipCount = 10;
    public const int DroneStepCount = 3;

    /// <summary>
    /// By kind: the level of the first mission, the number of levels between two missions, and the prefix of the code.
    /// </summary>
    static readonly (int FirstLevel, int LevelsApart, string CodePrefix)[] Kinds =
    [
        (14, 5, "S"),
        (16, 5, "SS"),
        (20, 9, "D"),
    ];

    public Sprite Picture => Sprite.Load(ShipLooks.SpriteOf(Number), ShipLooks.PaletteOf(Skin));

    public string Code => Kinds[(int)Kind].CodePrefix + Number;

    /// <summary>The campaign level that unlocks the mission and sets the strength of its enemies.</summary>
    public int Level => Kinds[(int)Kind].FirstLevel + Kinds[(int)Kind].LevelsApart * (Number - 1);

    /// <summary>The step to repeat once all are passed.</summary>
    public int Chosen { get; init; }

    /// <summary>
    /// The step of the current battle. It stays the same after a win, although that unlocks the next step.
    /// </summary>
    int? StepInBattle { get; init; }

    public int StepCount => Kind == MissionKind.Drone ? DroneStepCount : 1;

    public int PassedSteps =>
        Kind switch
        {
            MissionKind.Ship => ItemManager.GetPassLevelSpecial(Number),
            MissionKind.Skin => ItemManager.GetPassSkinSpecial(Number),
            _ => Math.Min(ItemManager.GetPassDroneSpecial(Number), DroneStepCount),
        };

    public bool IsPassed => PassedSteps >= StepCount;

    /// <summary>The step to play, from 0.</summary>
    public int Step => StepInBattle ?? (IsPassed ? Chosen : PassedSteps);

    /// <summary>The skin to use. Skin missions take the best one that the player owns.</summary>
    public int Skin =>
        Kind switch
        {
            MissionKind.Ship => 0,
            MissionKind.Skin => Array.Find([3, 2], skin => Skins.IsOwned(Number, skin)) is > 0 and var skin ? skin : 1,
            _ => Step,
        };

    public bool IsReached => DecodeData.Get(SaveKeys.LEVEL) >= Level;

    /// <summary>What prevents the player from starting the mission, or null if nothing does.</summary>
    public string? Obstacle
    {
        get
        {
            if (!IsReached)
                return Localize(nameof(LocalizationKey.msg_pass_x_lv_campaign_first), Level - 1);
            if (Kind == MissionKind.Drone && !Drones.IsOwned(Number))
                return Localize("txt_require_unlock", Drones.NameOf(Number, 0));
            if (DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(Number)) == 0)
                return Localize("txt_require_unlock", Localize($"txt_ship{Number}_skin0"));
            if (!Skins.IsOwned(Number, Skin))
                return Localize("txt_require_unlock", Localize($"txt_ship{Number}_skin{Skin}"));
            return null;
        }
    }

    /// <summary>The same mission for the next battle, with the step that is then due.</summary>
    internal Mission ForReplay => this with { StepInBattle = null };

    public static Mission Current =>
        ItemManager.isSpecialDrone
            ? new(MissionKind.Drone, ItemManager.levelDroneSpecial)
            {
                Chosen = ItemManager.droneSpecialMode,
                StepInBattle = ItemManager.droneSpecialMode,
            }
            : new(
                ItemManager.isSpecialSkin ? MissionKind.Skin : MissionKind.Ship,
                Math.Max(1, ItemManager.levelSpecial)
            );

    /// <summary>Sets the ship, the skin and the level for the battle.</summary>
    public void SetUpBattle()
    {
        ItemManager.isSpecialMode = true;
        ItemManager.isSpecialSkin = Kind == MissionKind.Skin;
        ItemManager.isSpecialDrone = Kind == MissionKind.Drone;
        ItemManager.levelSpecial = Number;
        ItemManager.levelDroneSpecial = Number;
        ItemManager.droneSpecialMode = Step;
        ItemManager.SkinOf(Number) = Skin;
        GameManager.levelScene = Level;
        GameManager.difficultLevelCampaign = 0;
    }

    /// <summary>Ends the mission as soon as a scene is loaded that does not belong to it.</summary>
    public static void Register() =>
        Scenes.Loaded += static scene =>
        {
            if (ItemManager.isSpecialMode && scene is not (MissionMode.BattleScene or MissionMode.LoadingScene))
                Clear();
        };

    /// <summary>Clears the mission and restores the skin that the player has equipped.</summary>
    public static void Clear()
    {
        if (ItemManager.isSpecialMode)
            ItemManager.UpdateSkin();
        ItemManager.isSpecialMode = ItemManager.isSpecialSkin = ItemManager.isSpecialDrone = false;
        ItemManager.levelSpecial = 0;
    }
}
