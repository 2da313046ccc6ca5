namespace Vantorix.Game;

/// <summary>A pickup with a drone that joins the ship for a while.</summary>
public sealed class BonusMiniController : FallingBonus
{
    public SpriteRenderer sprBonusMini = null!;

    /// <summary>Index of the drone, which is its number minus 1.</summary>
    public int type;

    public void SetType(int type)
    {
        this.type = type;
        int skin = type < ItemManager.indexSkinDrone.Length ? ItemManager.indexSkinDrone[type] : 0;
        sprBonusMini.Sprite = Sprite.Load($"drones/drone-{type + 1:00}", ShipLooks.PaletteOf(skin));
    }

    /// <summary>
    /// Returns whether enemies and rocks may drop a drone. Two kinds do not drop while they are beside the ship.
    /// </summary>
    public static bool CanDrop(int type) =>
        type + 1 is not (MiniShipController.Winged or MiniShipController.SelfDestructor)
        || TheShip.Player?.miniShip.ElementAtOrDefault(type) is not { Active: true };

    protected override void OnCollected()
    {
        ShowDrone(type);
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnDroneTake, false, null);
    }

    /// <summary>
    /// Adds a drone beside the ship, which has room for two. A better drone replaces a weaker one; otherwise the two
    /// sides take turns.
    /// </summary>
    public static void ShowDrone(int type)
    {
        List<GameObject> drones = Player.Instance.miniShip;
        if (type >= drones.Count)
            return;
        MiniShipController drone = drones[type].Get<MiniShipController>()!;
        // A drone that is on its final attack, or has another skin, has to be restarted.
        if (drone is { isFly8: true, GameObject.Active: true })
            drone.DestroyMiniship8();
        else if (drone.indexSkinActive != MiniShipController.SkinOf(type + 1))
            drones[type].SetActive(false);
        if (drones[type].Active)
        {
            // If the battle is about this drone (a mission or a trial), never shorten its remaining time.
            float time = drone.CalculatorDroneTime();
            drone.timeLife = MiniShipController.isSingleDroneBattle ? Math.Max(drone.timeLife, time) : time;
            return;
        }
        GameManager battle = GameManager.Instance;
        drones[type].SetActive(true);
        MatchFlow.Current?.ReportDrone(type + 1, MiniShipController.SkinOf(type + 1));
        int number = type + 1;
        if (number == MiniShipController.Winged)
            drone.ShowWings();
        bool isLeft = battle.miniLeft == 0 || (battle.miniRight != 0 && ChooseLeftSide(battle, number));
        ref int numberAtSide = ref isLeft ? ref battle.miniLeft : ref battle.miniRight;
        if (numberAtSide != 0)
            drones[numberAtSide - 1].SetActive(false);
        numberAtSide = number;
        drone.posOrder = isLeft ? MiniShipController.Left : MiniShipController.Right;
    }

    /// <summary>Returns whether a drone replaces the left one of the two, and remembers whose turn is next.</summary>
    static bool ChooseLeftSide(GameManager battle, int number)
    {
        if (MiniShipController.isSingleDroneBattle)
            return false;
        bool isLeft = battle.miniLeft < number || (battle.miniRight >= number && battle.replaceTurn == 0);
        battle.replaceTurn = isLeft ? 1 : 0;
        return isLeft;
    }
}
