using System.Collections;

namespace Vantorix.Game;

/// <summary>Moves a boss by black holes only: it enters one and comes out of another.</summary>
public sealed class BlackHoleJumper : Component
{
    const float EntrySeconds = 2;
    const float VanishSeconds = 0.3f;
    const float HiddenSeconds = 1;
    const float HoleSeconds = 1;

    public Vector2 FirstPosition;
    public float JumpInterval = 2;

    /// <summary>Whether the boss always faces the ship.</summary>
    public bool ShouldFaceShip;

    /// <summary>Places to jump between. With fewer than two, the boss stays where it is.</summary>
    public List<Vector2> JumpPoints = [];

    /// <summary>Index of the boss's current place.</summary>
    public int CurrentPointIndex;

    Vector2 fullScale;

    protected override void Start() =>
        Transform.TweenPosition(FirstPosition, EntrySeconds).OnComplete(() => StartRoutine(JumpBetweenHoles()));

    protected override void Update()
    {
        if (ShouldFaceShip && TheShip.Transform is { } ship)
            Transform.Rotation = EnemyMoves.GetFacingAngle(Transform.Position, ship.Position);
    }

    IEnumerator JumpBetweenHoles()
    {
        fullScale = Transform.LocalScale;
        Collider? shape = Get<Collider>();
        while (JumpPoints.Count > 1)
        {
            yield return Wait.Seconds(JumpInterval);
            OpenHole(Transform.Position);
            shape?.Enabled = false;
            yield return Transform.TweenScale(fullScale * 0.01f, VanishSeconds).Ease(Ease.InBack);
            // Any place but the current one.
            int next = GameRandom.Range(0, JumpPoints.Count - 1);
            CurrentPointIndex = next >= CurrentPointIndex ? next + 1 : next;
            // The exit opens early, so that the player sees where the boss will appear.
            OpenHole(JumpPoints[CurrentPointIndex]);
            yield return Wait.Seconds(HiddenSeconds - VanishSeconds);
            Transform.Position = JumpPoints[CurrentPointIndex];
            yield return Transform.TweenScale(fullScale, VanishSeconds).Ease(Ease.OutBack);
            shape?.Enabled = true;
        }
    }

    /// <summary>Opens a black hole that closes by itself, because the boss may die before that.</summary>
    static void OpenHole(Vector2 position)
    {
        GameObject hole = Pools.Spawn("Planets/TeleportHole", position);
        hole.Transform.LocalScale = Vector2.Zero;
        hole.Transform.TweenScale(1, VanishSeconds).Ease(Ease.OutBack);
        hole.Transform.TweenScale(0.01f, VanishSeconds).Delay(HoleSeconds);
        Pools.Despawn(hole, HoleSeconds + VanishSeconds);
    }
}
