namespace Vantorix.Game;

/// <summary>With a ship as it was built, in a skin of it, or beside a drone.</summary>
public enum MissionKind { Ship, Skin, Drone }

/// <summary>A flight that asks for one ship. Those beside a drone have three steps, each in another skin.</summary>
public sealed record Mission(MissionKind Kind, int Number)
{
    public const int Ships = 10, Steps = 3;

    /// <summary>The first level of each kind, and how far its missions lie apart.</summary>
    static readonly (int First, int Apart, string Sign)[] Kinds = [(14, 5, "S"), (16, 5, "SS"), (20, 9, "D")];

    public Sprite Picture => Sprite.Load(ShipLooks.SpriteOf(Number), ShipLooks.PaletteOf(Skin));

    public string Code => Kinds[(int)Kind].Sign + Number;

    /// <summary>The campaign level that opens it and gives it its strength.</summary>
    public int Level => Kinds[(int)Kind].First + Kinds[(int)Kind].Apart * (Number - 1);

    /// <summary>The step that is flown again once all are passed.</summary>
    public int Chosen { get; init; }

    /// <summary>The step of the flight that is under way, whatever its win has passed since.</summary>
    int? Flown { get; init; }

    public int StepCount => Kind == MissionKind.Drone ? Steps : 1;

    public int Passed => Kind switch
    {
        MissionKind.Ship => ItemManager.GetPassLevelSpecial(Number),
        MissionKind.Skin => ItemManager.GetPassSkinSpecial(Number),
        _ => Math.Min(ItemManager.GetPassDroneSpecial(Number), Steps),
    };

    public bool IsPassed => Passed >= StepCount;

    /// <summary>From 0.</summary>
    public int Step => Flown ?? (IsPassed ? Chosen : Passed);

    /// <summary>The skin that it is flown in: the best one of the ship where any will do.</summary>
    public int Skin => Kind switch
    {
        MissionKind.Ship => 0,
        MissionKind.Skin => Array.Find([3, 2], skin => Skins.IsOwned(Number, skin)) is > 0 and var skin ? skin : 1,
        _ => Step,
    };

    public bool IsReached => DecodeData.Get(GAMESTATE.LEVEL) >= Level;

    /// <summary>What stands in the way; none when nothing does.</summary>
    public string? Obstacle =>
        !IsReached ? Say(nameof(LocalizationKey.msg_pass_x_lv_campaign_first), Level - 1)
        : Kind == MissionKind.Drone && !Drones.IsOwned(Number) ? Say("txt_require_unlock", Drones.NameOf(Number, 0))
        : DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(Number)) == 0 ? Say("txt_require_unlock", Say($"txt_ship{Number}_skin0"))
        : !Skins.IsOwned(Number, Skin) ? Say("txt_require_unlock", Say($"txt_ship{Number}_skin{Skin}"))
        : null;

    /// <summary>As it comes next.</summary>
    internal Mission Again => this with { Flown = null };

    public static Mission Current => ItemManager.isSpecialDrone
        ? new(MissionKind.Drone, ItemManager.levelDroneSpecial) { Chosen = ItemManager.droneSpecialMode, Flown = ItemManager.droneSpecialMode }
        : new(ItemManager.isSpecialSkin ? MissionKind.Skin : MissionKind.Ship, Math.Max(1, ItemManager.levelSpecial));

    /// <summary>The battle reads from here who flies.</summary>
    public void Choose()
    {
        (ItemManager.isSpecialMode, ItemManager.isSpecialSkin, ItemManager.isSpecialDrone) = (true, Kind == MissionKind.Skin, Kind == MissionKind.Drone);
        (ItemManager.levelSpecial, ItemManager.levelDroneSpecial, ItemManager.droneSpecialMode) = (Number, Number, Step);
        ItemManager.SkinOf(Number) = Skin;
        (GameManager.levelScene, GameManager.difficultLevelCampaign) = (Level, 0);
    }

    /// <summary>It ends with its battle, whatever way leads on from there.</summary>
    public static void Register() => Scenes.Loaded += static scene =>
    {
        if (ItemManager.isSpecialMode && scene is not (MissionMode.Battle or MissionMode.Way))
            Forget();
    };

    /// <summary>Other battles are flown as the player likes.</summary>
    public static void Forget()
    {
        if (ItemManager.isSpecialMode)
            ItemManager.UpdateSkin();
        ItemManager.isSpecialMode = ItemManager.isSpecialSkin = ItemManager.isSpecialDrone = false;
        ItemManager.levelSpecial = 0;
    }
}
