using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>The places beside the ship for its equipment, and what some expert items deploy or start.</summary>
public partial class PlayerShip
{
    const float ChampionSquadDelay = 2;

    /// <summary>The Champion Squad starts a super mode that is shorter by this time.</summary>
    const float SuperSecondsSkippedByChampionSquad = 5;

    public Ship10Guard? Ship10Guard;

    /// <summary>Positions for drones and blades, nearest first.</summary>
    public Transform[] LeftDronePlaces = [];
    public Transform[] RightDronePlaces = [];

    /// <summary>The two guns of ship 7's evolved form.</summary>
    public Transform? Ship7LeftEvolveGun;
    public Transform? Ship7RightEvolveGun;

    public Vector2 NearestDronePlace(bool isLeft)
    {
        Transform[] places = isLeft ? LeftDronePlaces : RightDronePlaces;
        return places.Length > 0 ? places[0].Position : Transform.Position;
    }

    public void ActivatePointDefence(float seconds) => PointDefence.Activate(Transform, seconds);

    public void ActivateIceColumn() => IceColumn.Activate(Transform.Position.X);

    /// <summary>
    /// Called after each ship switch of a player who has a pilot squad and the expert item Champion Squad. By chance,
    /// the item then starts super mode.
    /// </summary>
    static IEnumerator TriggerChampionSquad()
    {
        yield return Wait.Seconds(ChampionSquadDelay);
        float chancePercent = Inventory.GetBattleRuleValue(ExpertItemId.ChampionSquad);
        if (GameRandom.Range(0f, 100) >= chancePercent)
            yield break;
        Instance.StartSuperMode(SuperSecondsSkippedByChampionSquad);
        BattleManager.Instance.ShowExpertItemIcon(
            Instance.Transform.Position,
            ExpertItemId.ChampionSquad,
            scale: 0.8f,
            icon: null
        );
    }
}
