using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A small gunship sent out by an evolved ship. It flies from side to side, fires exploding shots at an enemy, and
/// returns when its time is up.
/// </summary>
public abstract partial class EvolveDrone : Component
{
    const float ArrivalDistance = 0.01f;

    /// <summary>Squared distance from the ship at which it has returned.</summary>
    const float Home = 0.1f;
    const float ShowTime = 0.35f;

    /// <summary>Whether it is only shown in a menu, where it neither moves nor fires.</summary>
    public bool isUI;

    /// <summary>Seconds until it returns to the ship.</summary>
    public float lifeTime = 7;

    /// <summary>Its place: -1 in the middle, 0 left, 1 right.</summary>
    public int droneIndex = -1;
    public float moveSpeed = 3;
    public float moveXmax = 1;
    public float posY = -2;

    /// <summary>Whether it is flying; false while it is parked.</summary>
    public bool isMoving;
    public bool isDespawning;
    public Vector2 movePos;

    /// <summary>The parts that take the colours of the ship's skin.</summary>
    public SpriteRenderer[] skinParts = [];

    float untilReturn;

    protected static Player Ship => Player.Instance;

    protected abstract int SkinOfShip { get; }

    public virtual void Spawn()
    {
        GameObject.SetActive(true);
        Tweens.KillAll(Transform);
        Transform.LocalScale = new Vector2(0.2f);
        Transform.TweenScale(1, ShowTime).Ease(Ease.OutBack);
        if (isUI)
            return;
        RefreshSkin(-1);
        isDespawning = false;
        EnableMoving(1);
        Track(1);
        untilReturn = lifeTime;
        BeginFire();
    }

    public virtual void Despawn(bool forced)
    {
        if (!isUI)
        {
            bool mustStay = !forced && Ship.IsEvolving && PlayerController.Instance.typeBull == ShipIndex.Ship3;
            if (isDespawning || !GameObject.Active || mustStay)
                return;
            isDespawning = true;
        }
        Tweens.KillAll(Transform);
        Transform.TweenScale(0.35f, ShowTime).Ease(Ease.InQuad);
    }

    /// <summary>Applies a skin; -1 for the one that the ship has.</summary>
    public void RefreshSkin(int skinIndex)
    {
        string? palette = ShipLooks.PaletteOf(skinIndex < 0 ? SkinOfShip : skinIndex);
        foreach (SpriteRenderer part in skinParts)
            part.Sprite = Sprite.Load(part.Sprite!.Name, palette);
    }

    public void EnableMoving(int isOn)
    {
        isMoving = isOn > 0;
        PickPosition();
    }

    protected virtual void PickPosition()
    {
        float centre = droneIndex switch
        {
            1 => 1.3f,
            0 => -1.3f,
            _ => 0,
        };
        movePos = new Vector2(Rng.Range(-moveXmax, moveXmax) + centre * moveXmax, posY);
    }

    protected override void Update()
    {
        if (isUI || Time.Delta <= 0)
            return;
        if (isMoving && !isDespawning)
        {
            untilReturn -= Time.Delta;
            if (untilReturn <= 0)
                Despawn(false);
        }
        if (isMoving)
            Fly();
        Aim();
        TurnGuns();
        UpdateFire(Time.Delta);
    }

    void Fly()
    {
        if (!isDespawning)
        {
            Transform.Position = Vector2.Lerp(Transform.Position, movePos, Math.Min(1, Time.Delta * moveSpeed));
            if (Vector2.Distance(Transform.Position, movePos) < ArrivalDistance)
                PickPosition();
            return;
        }
        movePos = Ship.Transform.Position;
        Vector2 toShip = movePos - Transform.Position;
        float step = Time.Delta * moveSpeed * 2;
        Transform.Position = toShip.Length() <= step ? movePos : Transform.Position + Vector2.Normalize(toShip) * step;
        if (Vector2.DistanceSquared(Transform.Position, movePos) < Home)
            ActualDespawn();
    }

    public void ActualDespawn()
    {
        isDespawning = isMoving = false;
        GameObject.SetActive(false);
    }
}
