/*
 * Checks the physics: which contacts are reported and in what order, overlap and cast queries,
 * bouncing bodies, hinges and smooth drawing. For contacts, Thing builds an object whose recorder
 * writes into the list shared by the whole test, and RunAndListContacts turns the entries of the
 * next frames into one string. In that string "a+b" means that a was told of a contact with b, and
 * "a-b" that a was told of its end. The other tests set up bodies and shapes themselves and
 * compare positions, speeds or hits with values that follow from the geometry.
 */
namespace Vantorix.Tests;

public class ContactTests : GameTest
{
    readonly List<string> contacts = [];

    sealed class ContactRecorder : Component
    {
        public List<string> Contacts = [];
        public Action<Contact>? Callback;

        protected override void OnContactBegin(Contact contact)
        {
            Contacts.Add($"{Name}+{contact.Object.Name}");
            // Runs after the entry is written, so the list keeps the order of notification even if
            // the callback switches off or despawns the other object.
            Callback?.Invoke(contact);
        }

        protected override void OnContactEnd(Contact contact) => Contacts.Add($"{Name}-{contact.Object.Name}");
    }

    /// <summary>
    /// Gives the object a circle of the default size, whose radius is 0.5, so two of them touch
    /// when their centres are less than 1 apart.
    /// </summary>
    GameObject Thing(string name, int layer, Vector2 at, Action<Contact>? then = null)
    {
        GameObject created = new(name) { Layer = layer };
        created.Transform.Position = at;
        created.Add<CircleCollider>();
        ContactRecorder recorder = created.Add<ContactRecorder>();
        recorder.Contacts = contacts;
        recorder.Callback = then;
        return created;
    }

    string RunAndListContacts(int frames = 2)
    {
        // Starts from an empty list, so the result shows changes in these frames and not contacts
        // that simply go on.
        contacts.Clear();
        RunFrames(frames);
        return string.Join(' ', contacts);
    }

    [Fact]
    public void Hit_object_is_notified_first_and_then_the_bullet_even_if_that_is_already_inactive()
    {
        // Both enemies lie in the same place, and their contact with each other would clutter the
        // list.
        Physics.SetLayerCollision(CollisionLayers.Enemy, CollisionLayers.Enemy, false);
        GameObject bullet = Thing("bullet", CollisionLayers.PlayerBullet, default);
        Thing("enemy", CollisionLayers.Enemy, default, hit => hit.Object.SetActive(false));
        Thing("second", CollisionLayers.Enemy, default);
        // The bullet still hears of the enemy that switched it off. The second enemy hears
        // nothing, because the bullet was gone before its turn.
        Assert.Equal("enemy+bullet bullet+enemy", RunAndListContacts());
        Assert.False(bullet.IsActive);
    }

    [Fact]
    public void Bullet_reused_after_a_hit_is_not_notified_of_that_hit()
    {
        Templates.Register(
            "bullet",
            created =>
            {
                created.Layer = CollisionLayers.PlayerBullet;
                created.Add<CircleCollider>();
                created.Add<ContactRecorder>().Contacts = contacts;
            }
        );
        Physics.SetLayerCollision(CollisionLayers.Enemy, CollisionLayers.Enemy, false);
        GameObject bullet = Pools.Spawn("bullet");
        Thing(
            "enemy",
            CollisionLayers.Enemy,
            default,
            hit =>
            {
                Pools.Despawn(hit.Object);
                // Within the callback the same object starts a new life at height 5, away from
                // both enemies.
                Assert.Same(bullet, Pools.Spawn("bullet", new Vector2(0, 5)));
            }
        );
        Thing("second", CollisionLayers.Enemy, default);
        // The enemy sees its contact end, but the bullet is not told of a hit that belongs to its
        // former life. Nor is the second enemy hit.
        Assert.Equal("enemy+bullet enemy-bullet", RunAndListContacts(3));
    }

    [Fact]
    public void Contacts_begin_and_end_with_every_change_of_an_object_or_its_collider()
    {
        GameObject zone = Thing("zone", CollisionLayers.Zone, default);
        GameObject ship = Thing("ship", CollisionLayers.Player, new Vector2(3, 0));
        (string What, Action Change, string Expected)[] cases =
        [
            ("apart", () => { }, ""),
            ("placed on it", () => ship.Transform.Position = default, "ship+zone zone+ship"),
            ("still there", () => { }, ""),
            ("shape switched off", () => zone.Get<Collider>()!.Enabled = false, "ship-zone zone-ship"),
            ("shape switched on", () => zone.Get<Collider>()!.Enabled = true, "ship+zone zone+ship"),
            ("object switched off", () => zone.SetActive(false), "ship-zone"),
            (
                "object switched on elsewhere",
                () =>
                {
                    // Moved while switched off. When it returns it is 3 away from the ship, too
                    // far for two circles of radius 0.5. Scaling by 6 in the next case gives it a
                    // radius of 3, which reaches the ship again.
                    zone.Transform.Position = new Vector2(0, 3);
                    zone.SetActive(true);
                },
                ""
            ),
            ("grown", () => zone.Transform.LocalScale = new Vector2(6), "ship+zone zone+ship"),
            (
                "off and on between two steps",
                () =>
                {
                    // Though nothing has changed by the next step, the old contact must end and a
                    // new one begin, and both sides are told.
                    zone.SetActive(false);
                    zone.SetActive(true);
                },
                "ship-zone zone-ship ship+zone zone+ship"
            ),
            ("destroyed", () => zone.DestroyNow(), "ship-zone"),
        ];
        // The cases build on each other: each starts from the state the previous one left, so
        // their order matters.
        foreach ((string what, Action change, string expected) in cases)
        {
            change();
            // Comparing the description along with the result makes a failure name its case.
            Assert.Equal((what, expected), (what, RunAndListContacts()));
        }
    }

    [Fact]
    public void No_contacts_are_reported_while_the_game_is_paused()
    {
        Thing("a", CollisionLayers.Enemy, default);
        Thing("b", CollisionLayers.Player, default);
        GameSpeed.Request("test", 0);
        // The two overlap from the start, but the contact is held back until the speed request is
        // released.
        Assert.Equal("", RunAndListContacts(5));
        GameSpeed.Release("test");
        Assert.Equal("b+a a+b", RunAndListContacts());
    }

    [Theory]
    [InlineData(0, 0, 1, 0, 0, 45, true)] // crossing boxes
    [InlineData(1.1f, 0, 1, 1, 0, 0, false)] // side by side
    [InlineData(1.15f, 0, 1, 1, 0, 45, true)] // a turned corner reaches over
    [InlineData(1.15f, 1.15f, 1, 1, 0, 45, false)]
    public void Rotated_boxes_collide_according_to_their_real_shape(
        float x,
        float y,
        float width,
        float height,
        float angle,
        float otherAngle,
        bool touch
    )
    {
        GameObject a = new("a");
        GameObject b = new("b");
        a.Add<BoxCollider>().Size = Vector2.One;
        a.Transform.Rotation = angle;
        b.Add<BoxCollider>().Size = new Vector2(width, height);
        b.Transform.Place(new Vector2(x, y), otherAngle);
        // A unit box reaches 0.5 to the side, and 0.707 when turned by 45 degrees. Together that
        // is 1.207, so boxes 1.15 apart touch by a corner. With 1.15 on both axes the centres are
        // 1.63 apart along the diagonal, where the reach is again 1.207, and they miss.
        Assert.Equal(touch ? 1 : 0, Physics.FindOverlapping(a.Get<Collider>()!, new Collider[4]));
    }

    [Fact]
    public void Cast_hits_are_sorted_by_distance_along_the_cast_then_by_nearness_and_then_by_age()
    {
        Place("far", new Vector2(0, 5));
        Place("twin 1", new Vector2(2, 1));
        Place("twin 2", new Vector2(-2, 1));
        Place("near", new Vector2(0, 1.5f));
        // Room for three hits, although all four objects lie in the path. The one that sorts last
        // is left out.
        CastHit[] hits = new CastHit[3];
        Assert.Equal(3, Physics.CircleCastAll(default, 3, Vector2.UnitY, 10, hits));
        // The circle of radius 3 touches the near one and the twins before it moves, so all three
        // have distance 0. Nearness then puts 1.5 before 2.24, and between the twins age decides.
        // The far one is met after 1.5 and drops out.
        Assert.Equal(["near", "twin 1", "twin 2"], hits.Select(h => h.Object.Name));

        CastHit first = Physics.Raycast(default, Vector2.UnitY, 10)!.Value;
        Assert.Equal("near", first.Object.Name);
        // The centre is 1.5 away and the radius is 0.5, so the ray meets the edge at 1.
        Assert.Equal(1, first.Distance, 3);
        Assert.Null(Physics.Raycast(default, -Vector2.UnitY, 10));

        static void Place(string name, Vector2 at)
        {
            GameObject created = new(name);
            created.Transform.Position = at;
            created.Add<CircleCollider>();
        }
    }

    [Fact]
    public void Ball_bounces_between_walls_and_keeps_its_speed()
    {
        Wall(new Vector2(0, 3));
        Wall(new Vector2(0, -3));
        GameObject ball = new("ball");
        CircleCollider shape = ball.Add<CircleCollider>();
        // Ball and walls both have to be solid, or they would pass through each other. A bounce of
        // 1 gives back the full speed.
        shape.IsPassable = false;
        shape.Bounce = 1;
        PhysicsBody body = ball.Add<PhysicsBody>();
        body.ApplyImpulse(new Vector2(0, 12));
        float highest = 0;
        for (int i = 0; i < 300; i++)
        {
            World.RunFrame();
            highest = Math.Max(highest, MathF.Abs(ball.Transform.Position.Y));
        }
        Assert.Equal(12, body.Velocity.Length(), 2);
        // The walls' inner faces are at 2.5 and the ball's radius is 0.5, so its centre turns at
        // 2. The lower limit shows that it really travels to the walls.
        Assert.InRange(highest, 1.5f, 2.01f);

        static void Wall(Vector2 at)
        {
            GameObject wall = new("wall") { Layer = CollisionLayers.Wall };
            wall.Transform.Position = at;
            BoxCollider box = wall.Add<BoxCollider>();
            box.IsPassable = false;
            box.Size = new Vector2(8, 1);
        }
    }

    [Fact]
    public void Ball_that_hits_an_equal_one_passes_its_speed_on()
    {
        PhysicsBody[] balls = [Ball(0), Ball(2)];
        balls[0].Velocity = new Vector2(6, 0);
        RunFrames(60);
        // The first ball stops where it hits and the second takes over the full speed of 6.
        Assert.Equal([new Vector2(0, 0), new Vector2(6, 0)], balls.Select(static ball => ball.Velocity));
        // The second ball keeps its speed and is put behind the resting one, so the same hit
        // happens with the roles swapped.
        balls[1].Transform.Position = new Vector2(-2, 0);
        RunFrames(60);
        Assert.Equal([new Vector2(6, 0), new Vector2(0, 0)], balls.Select(static ball => ball.Velocity));

        static PhysicsBody Ball(float x)
        {
            GameObject ball = new("ball");
            ball.Transform.Position = new Vector2(x, 0);
            CircleCollider shape = ball.Add<CircleCollider>();
            shape.IsPassable = false;
            shape.Bounce = 1;
            return ball.Add<PhysicsBody>();
        }
    }

    [Fact]
    public void Chain_of_hinges_hangs_down_without_coming_apart()
    {
        GameObject hook = new("hook");
        Transform above = hook.Transform;
        for (int i = 1; i <= 10; i++)
        {
            GameObject link = new("link");
            link.Transform.Position = new Vector2(i * 0.3f, 0);
            link.Add<PhysicsBody>().GravityScale = 1;
            Hinge hinge = link.Add<Hinge>();
            hinge.ConnectedObject = above;
            // The hinge sits 0.15 to the left of the link, halfway to the previous one, since the
            // links start 0.3 apart in a level row.
            hinge.Anchor = new Vector2(-0.15f, 0);
            above = link.Transform;
        }
        RunFrames(240);
        // Ten links of 0.3 make a chain of 3, and the upper limit allows a tenth more for stretch.
        // The height checked next shows that the level row has fallen.
        Assert.InRange(above.Position.Length(), 1, 3.3f);
        Assert.True(above.Position.Y < -0.5f);
    }

    [Fact]
    public void Object_that_moves_in_physics_steps_is_drawn_with_even_motion()
    {
        GameObject flyer = new("flyer");
        flyer.Add<PhysicsBody>().Velocity = new Vector2(6, 0);
        // The child has no body of its own, so its even motion has to come from the drawn position
        // of its parent.
        GameObject child = new("child", parent: flyer.Transform);
        RunFrames(2);
        for (int i = 0; i < 30; i++)
        {
            float before = child.Transform.DrawnPosition.X;
            World.RunFrame();
            // A speed of 6 at 60 frames a second makes 0.1 per frame. A position that jumped with
            // the physics steps would give uneven differences.
            Assert.Equal(0.1f, child.Transform.DrawnPosition.X - before, 4);
        }
    }
}
