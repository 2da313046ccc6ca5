using System.Collections;

namespace Vantorix.Game;

/// <summary>Moves a boss by black holes only: it enters one and comes out of another.</summary>
public sealed class NMoveHoleBlack : Component
{
    const float EntrySeconds = 2;
    const float VanishSeconds = 0.3f;
    const float HiddenSeconds = 1;
    const float HoleSeconds = 1;

    public Vector2 initPosition;
    public float TimeBetweenMove = 2;

    /// <summary>Whether the boss always faces the ship.</summary>
    public bool directionToPlayer;

    /// <summary>Places to jump between. With fewer than two, the boss stays where it is.</summary>
    public List<Vector2> listMovePoint = [];

    /// <summary>Index of the boss's current place.</summary>
    public int currentBlackHole;

    Vector2 size;

    protected override void Start() =>
        Transform.TweenPosition(initPosition, EntrySeconds).OnComplete(() => StartRoutine(Jump()));

    protected override void Update()
    {
        if (directionToPlayer && TheShip.Transform is { } ship)
            Transform.Rotation = EnemyMoves.FrontAngle(Transform.Position, ship.Position);
    }

    IEnumerator Jump()
    {
        size = Transform.LocalScale;
        Collider? shape = Get<Collider>();
        while (listMovePoint.Count > 1)
        {
            yield return Wait.Seconds(TimeBetweenMove);
            OpenHole(Transform.Position);
            shape?.Enabled = false;
            yield return Transform.TweenScale(size * 0.01f, VanishSeconds).Ease(Ease.InBack);
            // Any place but the current one.
            int next = Rng.Range(0, listMovePoint.Count - 1);
            currentBlackHole = next >= currentBlackHole ? next + 1 : next;
            // The exit opens early, so that the player sees where the boss will appear.
            OpenHole(listMovePoint[currentBlackHole]);
            yield return Wait.Seconds(HiddenSeconds - VanishSeconds);
            Transform.Position = listMovePoint[currentBlackHole];
            yield return Transform.TweenScale(size, VanishSeconds).Ease(Ease.OutBack);
            shape?.Enabled = true;
        }
    }

    /// <summary>Opens a black hole that closes by itself, because the boss may die before that.</summary>
    static void OpenHole(Vector2 position)
    {
        GameObject hole = Pools.Spawn("Planets/Hole", position);
        hole.Transform.LocalScale = Vector2.Zero;
        hole.Transform.TweenScale(1, VanishSeconds).Ease(Ease.OutBack);
        hole.Transform.TweenScale(0.01f, VanishSeconds).Delay(HoleSeconds);
        Pools.Despawn(hole, HoleSeconds + VanishSeconds);
    }
}
