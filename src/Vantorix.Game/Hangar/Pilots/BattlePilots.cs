using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The pilots in a battle: their portraits, and most of the help that a complete squad gives. <see cref="PilotSquad"/>
/// lists what each squad does.
/// </summary>
public sealed class BattlePilots : Component
{
    const float PickupStartY = 8;

    /// <summary>How far from the middle pickups can appear.</summary>
    const float PickupSpread = 2.5f;

    const float SecondsBetweenDrones = 30;
    const float SecondsBetweenMiracles = 60;

    /// <summary>The portraits of the captain, co-pilot 1 and co-pilot 2.</summary>
    public Image[] Portraits = [];

    /// <summary>Whether the three pilots on board form this squad.</summary>
    internal static bool HasSquad(PilotSquad squad) => BattleScreen.Instance?.ActivePilotSquad == (int)squad;

    protected override void Wake()
    {
        // The captain may still be active from the battle before.
        if (PilotManager.IsBattleWithoutCrew)
            BattleEquipment.IsCaptainActive = false;
        BattleScreen.Instance!.ActivePilotSquad = PilotManager.GetActiveSquad();
    }

    protected override void Start()
    {
        BattleManager battle = BattleManager.Instance;
        if (!battle.Mode.ShipRules.HasCrew)
        {
            BattleEquipment.IsCaptainActive = false;
            PilotManager.ResetSkillBonuses();
        }
        ShowPortraits();
        if (MatchFlow.Current != null)
            MovePortraitsAside();
        if (battle.Mode.DropRules.Pickups != PickupDrops.None)
            StartSquadDrops(battle);
        ReviveDialog.OnPlayerRevived += StrengthenRevivedShip;
    }

    protected override void OnDestroy() => ReviveDialog.OnPlayerRevived -= StrengthenRevivedShip;

    void ShowPortraits()
    {
        ShowPortrait(Portraits[0], PilotManager.GetCaptain(), isAboard: true);
        ShowPortrait(Portraits[1], PilotManager.GetCoPilot(1), BattleEquipment.IsCoPilot1Active);
        ShowPortrait(Portraits[2], PilotManager.GetCoPilot(2), BattleEquipment.IsCoPilot2Active);
    }

    static void ShowPortrait(Image portrait, int pilot, bool isAboard)
    {
        // Without a captain, the co-pilots do not fly either.
        bool isShown = BattleEquipment.IsCaptainActive && isAboard && pilot > 0;
        portrait.Transform.Parent!.GameObject.SetActive(isShown);
        if (isShown)
            portrait.Sprite = PilotBook.LoadPortrait(pilot);
    }

    /// <summary>Moves the portraits aside, because matches show the chat in their usual place.</summary>
    void MovePortraitsAside()
    {
        UIRect row = Portraits[0].Transform.Parent!.Parent!.GameObject.Get<UIRect>()!;
        row.AnchoredPosition = new(74, -116);
        row.Transform.LocalScale = new(0.7f);
    }

    /// <summary>
    /// Starts the drops of the complete squad: Miracle sends random pickups and Secret sends drones, again and again.
    /// Raptor sends ship 2 or 3 once.
    /// </summary>
    void StartSquadDrops(BattleManager battle)
    {
        bool canChangeShip = battle.Mode.ShipRules.CanChange && !MatchRecords.IsRandomShipMatch();
        if (HasSquad(PilotSquad.Miracle))
            StartRoutine(RepeatEvery(SecondsBetweenMiracles, DropRandomPickup));
        else if (HasSquad(PilotSquad.Secret))
            StartRoutine(RepeatEvery(SecondsBetweenDrones, DropDrone));
        else if (HasSquad(PilotSquad.Raptor) && canChangeShip)
            DropPickup(Pickup.GetTypeForShip(GameRandom.Range(2, 4)), spread: 2);
    }

    /// <summary>Gives the help that some squads provide when a boss appears.</summary>
    internal static void HelpAgainstBoss(Enemy boss)
    {
        bool canDropPickups = BattleManager.Instance is { Mode.DropRules.Pickups: not PickupDrops.None };
        if (HasSquad(PilotSquad.Magic))
            TheShip.Player?.SafeZone.Activate(10);
        else if (HasSquad(PilotSquad.Power) && canDropPickups)
            DropNextShip(boss);
        else if (HasSquad(PilotSquad.Beard) && canDropPickups)
            DropTwoDrones();
    }

    /// <summary>Drops the ship that follows the current one, if the player owns it.</summary>
    static void DropNextShip(Enemy boss)
    {
        if (TheShip.Number >= Ships.LastNormalShip || MatchRecords.IsRandomShipMatch())
            return;
        int nextShip = TheShip.Number + 1;
        if (Ships.IsOwned(nextShip))
            boss.Drops.Drop(Pickup.GetTypeForShip(nextShip));
    }

    /// <summary>Drops two random drones, one on each side of the field.</summary>
    static void DropTwoDrones()
    {
        if (BattleManager.Instance is not { Mode.IsLive: false } || BattleDrops.DroppableDroneCount == 0)
            return;
        DropDroneAt(new Vector2(-2, PickupStartY));
        DropDroneAt(new Vector2(2, PickupStartY));
    }

    static IEnumerator RepeatEvery(float seconds, Action drop)
    {
        while (true)
        {
            yield return Wait.Seconds(seconds);
            drop();
        }
    }

    static void DropRandomPickup()
    {
        int luck = GameRandom.Range(0, 100);
        if (luck < 40)
            DropPickup(Pickup.PowerUp);
        else if (luck < 65 && !MatchRecords.IsRandomShipMatch())
            DropShip();
        else if (luck < 90)
            DropDrone();
        else
            DropPickup(Pickup.SuperMode);
    }

    static void DropDrone()
    {
        if (BattleDrops.DroppableDroneCount > 0)
            DropDroneAt(ChooseStartPosition(PickupSpread));
    }

    static void DropDroneAt(Vector2 position) =>
        Pools.Spawn<DronePickup>("DronePickup", position).SetDrone(BattleDrops.PickDrone());

    /// <summary>Drops a random ship that the player owns, other than the current one.</summary>
    static void DropShip()
    {
        int[] otherShips =
        [
            .. Pickup
                .GetUnlockedShips(BattleManager.Instance.Mode.DropRules.DropsBorrowedShips)
                .Where(static ship => ship != PlayerController.Instance.CurrentShip),
        ];
        if (otherShips.Length > 0)
            DropPickup(Pickup.GetTypeForShip(GameRandom.Pick(otherShips)));
    }

    static void DropPickup(int type, float spread = PickupSpread) =>
        Pools.Spawn<Pickup>("Pickup", ChooseStartPosition(spread)).SetType(type);

    static Vector2 ChooseStartPosition(float spread) => new(GameRandom.Range(-spread, spread), PickupStartY);

    static void StrengthenRevivedShip()
    {
        if (!HasSquad(PilotSquad.Jupiter))
            return;
        // As if the ship had collected two power-ups.
        PlayerController.Instance.Power.Raise(1);
        PlayerController.Instance.Power.Raise(1);
    }
}
