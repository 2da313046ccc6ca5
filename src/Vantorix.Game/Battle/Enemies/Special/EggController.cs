namespace Vantorix.Game;

/// <summary>A falling egg. What is in it hatches when it is shot open.</summary>
public partial class EggController : Component, IHitReceiver
{
    public string hatchTemplate = "";
    public float speed, hp;
    public int point;

    Vector2 place;
    float left;

    protected override void Wake() => place = Transform.LocalPosition;

    protected override void OnEnable() => (Transform.LocalPosition, left) = (place, hp);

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
        Crack(shot.dmg);
        shot.Destroy();
    }

    /// <summary>Beams and blasts open it, too, but none before it is seen.</summary>
    public void Crack(float damage)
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

/// <summary>Picks one of several looks each time it appears.</summary>
public partial class CheatRandomSprite : Component
{
    public SpriteRenderer sprBody = null!, sprWing1 = null!, sprWing2 = null!;
    public Sprite[] listSprBody = [], listSprWing = [];
    public Animator? animEnemy;

    int look;

    protected override void OnEnable()
    {
        look = Rng.Range(0, listSprBody.Length);
        Show();
    }

    /// <summary>Again after the common look has dressed it.</summary>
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
