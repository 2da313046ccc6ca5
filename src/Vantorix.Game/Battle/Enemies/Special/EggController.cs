namespace Vantorix.Game;

/// <summary>A falling egg, which hatches when it is shot open.</summary>
public partial class EggController : Component, IHitReceiver
{
    public string hatchTemplate = "";
    public float speed;
    public float hp;
    public int point;

    /// <summary>Position at which the egg starts to fall. Restored each time, because the object is reused.</summary>
    Vector2 place;

    /// <summary>Remaining health.</summary>
    float left;

    protected override void Wake() => place = Transform.LocalPosition;

    protected override void OnEnable()
    {
        Transform.LocalPosition = place;
        left = hp;
    }

    protected override void Update()
    {
        Transform.Position -= Transform.Up * (speed * Time.Delta);
        if (Transform.Position.Y <= -7)
            GameObject.SetActive(false);
    }

    protected override void OnContactBegin(Contact contact) => OnGetHit(contact.Object);

    public void OnGetHit(GameObject other)
    {
        if (other.Tag != "bull" || left <= 0 || other.Get<BulletController>() is not { } shot)
            return;
        TakeDamage(shot.dmg);
        shot.Destroy();
    }

    /// <summary>Damages the egg, also by beams and blasts. It takes no damage before it is on the screen.</summary>
    public void TakeDamage(float damage)
    {
        if (left <= 0 || !GameManager.IsInsideScreen(Transform.Position))
            return;
        left -= damage;
        if (left > 0)
            return;
        if (GameManager.Instance is { endless: true } or { isEvent: true } or { isTournament: true })
            UIGameplay.instance?.scoreController?.AddPoint(point);
        GameManager.PlayOneShotExplosion("EffBossHit", Transform.Position, false, 1.5f);
        Pools.Spawn(hatchTemplate, Transform.Position);
        GameObject.SetActive(false);
    }
}

/// <summary>Shows one of several looks at random each time it is enabled.</summary>
public partial class CheatRandomSprite : Component
{
    public SpriteRenderer sprBody = null!;
    public SpriteRenderer sprWing1 = null!;
    public SpriteRenderer sprWing2 = null!;
    public Sprite[] listSprBody = [];
    public Sprite[] listSprWing = [];
    public Animator? animEnemy;

    int look;

    protected override void OnEnable()
    {
        look = Rng.Range(0, listSprBody.Length);
        Show();
    }

    /// <summary>Repeated here, because the enemy's standard look has replaced the sprites meanwhile.</summary>
    protected override void Start() => Show();

    void Show()
    {
        sprBody.Sprite = listSprBody[look];
        sprWing1.Sprite = sprWing2.Sprite = listSprWing[look];
        animEnemy?.SetInt("state", 1);
    }

    protected override void Update()
    {
        if (Transform.Position.Y < -7)
            GameObject.SetActive(false);
    }
}
