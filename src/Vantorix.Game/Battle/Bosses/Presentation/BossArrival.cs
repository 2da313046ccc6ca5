using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Lets a boss enter the field in a special way instead of from above, so that bosses with the same body can be told
/// apart at once. It cannot be hit until it has arrived.
/// </summary>
public sealed class BossArrival : Component
{
    const float ArrivalSeconds = 2;
    const float SideDistance = 7.5f;
    const float DistantScale = 0.12f;

    /// <summary>Scale of a boss that is not there yet. It must not be 0, because nothing can grow from that.</summary>
    const float InvisibleScale = 0.001f;

    /// <summary>Part of the arrival during which only the rift or the two halves are visible.</summary>
    const float GhostSeconds = 1.3f;

    /// <summary>The ways to arrive, by the value of "comes" in data/Bosses/Campaign.txt.</summary>
    static readonly Dictionary<string, Func<BossArrival, IEnumerator>> Arrivals = new()
    {
        ["left"] = static arrival => arrival.ArriveFromSide(-SideDistance),
        ["right"] = static arrival => arrival.ArriveFromSide(SideDistance),
        ["deep"] = static arrival => arrival.ArriveFromDistance(),
        ["rift"] = static arrival => arrival.ArriveThroughRift(),
        ["halves"] = static arrival => arrival.ArriveInTwoHalves(),
    };

    string arrivalName = "";
    BossController boss = null!;

    public static void AddTo(BossController boss, string arrivalName)
    {
        if (arrivalName == "" || boss.Get<BossArrival>() != null)
            return;
        if (!Arrivals.ContainsKey(arrivalName))
        {
            DataErrors.Add($"Bosses/Campaign.txt: unknown value \"{arrivalName}\" for comes");
            return;
        }
        BossArrival arrival = boss.GameObject.Add<BossArrival>();
        arrival.arrivalName = arrivalName;
        arrival.boss = boss;
    }

    Vector2 ArrivalPosition => boss.Get<JumpingBossMove>()?.StartPoint?.Position ?? new Vector2(0, 3.4f);

    Sprite? Portrait => boss.GetInParent<BossVariant>()?.Portrait;

    protected override void Start() => StartRoutine(Arrive());

    IEnumerator Arrive()
    {
        List<Collider> colliders = boss.GetAllInChildren<Collider>(inactive: true);
        colliders.RemoveAll(static collider => !collider.Enabled);
        colliders.ForEach(static collider => collider.Enabled = false);
        yield return Arrivals[arrivalName](this);
        foreach (Collider collider in colliders)
        {
            if (collider.Exists())
                collider.Enabled = true;
        }
        Enabled = false;
    }

    IEnumerator ArriveFromSide(float x)
    {
        FlyInFrom(new Vector2(x, ArrivalPosition.Y - 1.6f));
        yield return Wait.Seconds(ArrivalSeconds);
    }

    /// <summary>The boss grows from a point in the distance.</summary>
    IEnumerator ArriveFromDistance()
    {
        FlyInFrom(ArrivalPosition - new Vector2(0, 3));
        float fullScale = Shrink(DistantScale);
        Transform.TweenScale(fullScale, ArrivalSeconds).Ease(Ease.InOutQuad);
        yield return Wait.Seconds(ArrivalSeconds);
    }

    IEnumerator ArriveThroughRift()
    {
        FlyInFrom(ArrivalPosition);
        float fullScale = Shrink(InvisibleScale);
        GameObject rift = Templates.Create("Bosses/Common/Rift", ArrivalPosition);
        yield return Wait.Seconds(GhostSeconds);
        yield return BurstIn(fullScale);
        rift.Destroy(1);
    }

    /// <summary>Two ghost images of the boss slide together into one.</summary>
    IEnumerator ArriveInTwoHalves()
    {
        FlyInFrom(ArrivalPosition);
        float fullScale = Shrink(InvisibleScale);
        SendGhostFrom(-SideDistance);
        SendGhostFrom(SideDistance);
        yield return Wait.Seconds(GhostSeconds);
        yield return BurstIn(fullScale);
    }

    void FlyInFrom(Vector2 position)
    {
        Transform.Position = position;
        boss.Get<JumpingBossMove>()?.ReturnToStart();
    }

    /// <summary>Makes the boss smaller. Returns the scale at which it has its full size again.</summary>
    float Shrink(float factor)
    {
        Vector2 fullScale = Transform.LocalScale;
        Transform.LocalScale = fullScale * factor;
        return fullScale.X;
    }

    void SendGhostFrom(float offsetX)
    {
        GameObject ghost = new("Half") { Transform = { Position = ArrivalPosition + new Vector2(offsetX, 0) } };
        SpriteRenderer renderer = ghost.Add<SpriteRenderer>();
        renderer.Sprite = Portrait;
        renderer.SortingLayer = "Enemies";
        renderer.Color = new Color(0.6f, 0.8f, 1, 0.55f);
        renderer.Additive = true;
        ghost.Transform.TweenX(ArrivalPosition.X, GhostSeconds).Ease(Ease.InQuad);
        ghost.Destroy(GhostSeconds + 0.1f);
    }

    /// <summary>Lets the boss appear at its full size with an explosion.</summary>
    IEnumerator BurstIn(float fullScale)
    {
        Explosions.Play("OrangeBurst", ArrivalPosition, scale: 1.4f);
        SoundManager.Instance.PlayEffect("teleport");
        BattleCamera.Instance?.ShakeContainer(seconds: 0.4f, distance: 0.3f);
        Transform.TweenScale(fullScale, 0.5f).Ease(Ease.OutBack);
        yield return Wait.Seconds(ArrivalSeconds - GhostSeconds);
    }
}
