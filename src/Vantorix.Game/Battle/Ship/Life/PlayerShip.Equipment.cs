using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Lasers, drones and other equipment of individual ships.</summary>
public partial class PlayerShip
{
    public Ship10Guard? Ship10Guard;

    /// <summary>Positions for drones and blades, nearest first.</summary>
    public Transform[] LeftDronePlaces = [];
    public Transform[] RightDronePlaces = [];

    /// <summary>The two guns of ship 7's evolved form.</summary>
    public Transform? LeftEvolveGun7;
    public Transform? RightEvolveGun7;

    public Vector2 NearestDronePlace(bool isLeft)
    {
        Transform[] places = isLeft ? LeftDronePlaces : RightDronePlaces;
        return places.Length > 0 ? places[0].Position : Transform.Position;
    }

    public void ActivatePointDefence(float seconds) => PointDefence.Activate(Transform, seconds);

    public void ActivateIceColumn() => IceColumn.Activate(Transform.Position.X);

    /// <summary>
    /// The Champion Squad expert item may start super mode after a ship switch, if a pilot squad is active.
    /// </summary>
    static IEnumerator TriggerChampionSquad()
    {
        yield return Wait.Seconds(2);
        if (GameRandom.Range(0f, 100) >= Inventory.GetBattleRuleValue(ExpertItemId.ChampionSquad))
            yield break;
        Instance.StartSuperMode(5);
        BattleManager.Instance.ShowExpertItemIcon(Instance.Transform.Position, ExpertItemId.ChampionSquad, 0.8f, null);
    }
}
