using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The state of the player's ship: which of the fourteen bodies is shown, what protects it, hits, death and revive,
/// temperature and goo, evolve and shields. One on the ship object of every battle, next to <see cref="PlayerController"/>.
/// </summary>
public partial class Player : Component
{
    public const float MAX_MOVE_X = 3.6f;
    public const float MAX_MOVE_Y = 6.4f;

    /// <summary>Damage per second of each ship against the others, by weapon index.</summary>
    public static readonly float[] relativeDpsSingle = [0, 0.1f, 0.3f, 0.4f, 0.6f, 0.7f, 0.8f, 1, 1.2f, 1.4f, 1.6f, 1.8f, 2, 2.2f, 2.4f];

    /// <summary>Whether a pickup may switch the ship.</summary>
    public static bool canTakeShip = true;

    static Player? mInstance;

    public static Player Instance => (mInstance.IsAlive() ? mInstance : mInstance = GameObject.FindFirst<Player>())!;

    /// <summary>Never searches.</summary>
    public static bool instanceExists => mInstance.IsAlive();

    public PlayerController playerCtrl = null!;
    public int currentPlayerType;

    public int GetPower() => playerCtrl.levelBull;

    public int GetTypeShip() => (playerCtrl.IsAlive() ? playerCtrl : playerCtrl = PlayerController.Instance).typeBull;

    [Unbuilt("ship switch")]
    public void SetShip(int type, int level) { }

    [Unbuilt("ship switch")]
    public void ChangePlayer(int type) { }

    [Unbuilt("drones")]
    public void ChangeMiniShip(int type) { }

    [Unbuilt("pick-up effect")]
    public void SpawEffectTakeBonus() { }
}
