/*
 * Compares the bullets of each kind of shot with a table of expected flights. A case builds its
 * gun through Set, the test fires it once and lets 30 frames pass, then calculates where each
 * bullet should be from its firing frame, heading and speed. Bullets are matched by index, so the
 * order of firing is checked as well. Random shots and the parsing of pictures have no fixed
 * flights and are tested separately.
 */
using System.Numerics;

namespace Vantorix.Tests;

/// <summary>Checks in which frame, in which direction and how fast each kind of shot fires its bullets.</summary>
public class PatternShotTests : GameTest
{
    /// <summary>
    /// Lies away from the origin, so that a bullet starting at the wrong place is noticed.
    /// </summary>
    static readonly Vector2 Muzzle = new(0.5f, 2);

    /// <summary>The expected flight of one bullet.</summary>
    sealed record Flight(int Frame, float Heading, float Speed = 2);

    /// <summary>
    /// Flights are listed in firing order, with frames counted from FireShot at 60 per second. In
    /// "ways", 8 bullets in 4 ways make two lines, 0.1 seconds or 6 frames apart. In "spiral arms
    /// of ways", 2 arms of 2 ways use up 4 of the 6 bullets at once, which leaves 2 for frame 6. In
    /// "spread", a loss of 1.5 takes the speed from 2 to 0.5, and the third line stays at 0.5
    /// instead of going negative. Headings may exceed 360, as 450 points the same way as 90.
    /// </summary>
    static readonly Dictionary<string, (Func<GameObject, BaseShot> Gun, Flight[] Flights)> Cases = new()
    {
        ["ways"] = (
            thing => Set(thing.Add<FanShot>(), 8, s => (s.WayCount, s.SecondsBetweenLines) = (4, 0.1f)),
            [.. FlightsAt(0, 175, 185, 165, 195), .. FlightsAt(6, 175, 185, 165, 195)]
        ),
        ["ways of a turned gun"] = (
            thing =>
                Set(
                    thing.Add<FanShot>(),
                    3,
                    s =>
                        (s.WayCount, s.DegreesBetweenWays, s.ShouldUseOwnRotation, thing.Transform.Rotation) = (
                            3,
                            15,
                            true,
                            90
                        )
                ),
            FlightsAt(0, 90, 105, 75)
        ),
        ["ways at the ship"] = (
            thing => Set(thing.Add<FanLockOnShot>(), 3, s => s.WayCount = 3),
            FlightsAt(0, -90, -80, -100)
        ),
        ["spread"] = (
            thing => Set(thing.Add<SpreadFanShot>(), 3, s => (s.WayCount, s.SpeedLossPerLine) = (1, 1.5f)),
            [new(0, 180), new(0, 180, 0.5f), new(0, 180, 0.5f)]
        ),
        ["overtake"] = (
            thing => Set(thing.Add<OvertakingFanShot>(), 3, s => (s.WayCount, s.DegreesShiftedPerLine) = (1, 3)),
            [new(0, 180), new(6, 183, 2.5f), new(12, 186, 3)]
        ),
        ["spiral"] = (thing => Set(thing.Add<SpiralShot>(), 3), [new(0, 180), new(12, 185), new(24, 190)]),
        ["spiral arms"] = (
            thing => Set(thing.Add<MultiArmSpiralShot>(), 8),
            [.. FlightsAt(0, 180, 270, 360, 450), .. FlightsAt(12, 185, 275, 365, 455)]
        ),
        ["spiral ways"] = (
            thing => Set(thing.Add<SpiralFanShot>(), 6, s => s.WayCount = 3),
            [.. FlightsAt(0, 180, 185, 175), .. FlightsAt(6, 185, 190, 180)]
        ),
        ["spiral arms of ways"] = (
            thing =>
                Set(
                    thing.Add<MultiArmSpiralFanShot>(),
                    6,
                    s => (s.WayCount, s.ArmCount, s.DegreesBetweenWays) = (2, 2, 10)
                ),
            [.. FlightsAt(0, 175, 185, 360, 370), .. FlightsAt(6, 185, 195)]
        ),
        ["line"] = (
            thing =>
                Set(thing.Add<LinearShot>(), 2, s => (s.ShouldUseOwnRotation, thing.Transform.Rotation) = (true, 30)),
            [new(0, 210), new(6, 210)]
        ),
        ["ring"] = (thing => Set(thing.Add<CircleShot>(), 4), FlightsAt(0, 0, 90, 180, 270)),
        ["ring with a gap"] = (
            thing => Set(thing.Add<HoleCircleShot>(), 12, s => (s.HoleAngle, s.HoleDegrees) = (-5, 100)),
            FlightsAt(0, 0, 30, 60, 90, 120, 150, 180, 210, 240, 270, 300)
        ),
        ["ring with a gap at the ship"] = (
            thing => Set(thing.Add<HoleCircleLockOnShot>(), 4),
            FlightsAt(0, 0, 90, 180)
        ),
    };

    public static TheoryData<string> Names => [.. Cases.Keys];

    /// <summary>
    /// Builds flights that share a frame and have the default speed of 2.
    /// </summary>
    static Flight[] FlightsAt(int frame, params float[] headings) =>
        [.. headings.Select(heading => new Flight(frame, heading))];

    /// <summary>
    /// Applies the common settings first and the special ones of a case afterwards, so that a case
    /// can override them. Returning the shot with its own type lets a case be a single expression.
    /// </summary>
    static T Set<T>(T shot, int bullets, Action<T>? more = null)
        where T : BaseShot
    {
        shot.BulletTemplate = "orb";
        shot.BulletCount = bullets;
        more?.Invoke(shot);
        return shot;
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Each_kind_of_shot_fires_the_expected_bullets(string name)
    {
        new GameObject("Ship")
        {
            // The shots aimed at the ship need this target. It is 4 units to the right of the gun
            // at the same height, hence their middle heading of -90.
            Tag = "Player",
            Transform = { Position = Muzzle + new Vector2(4, 0) },
        }.Add<CircleCollider>();
        GameObject gun = new("Gun") { Transform = { Position = Muzzle } };
        BaseShot shot = Cases[name].Gun(gun);
        Flight[] flights = Cases[name].Flights;
        // Lets a frame pass after the gun was built, so that the frames of the table are counted
        // from the call of FireShot.
        World.RunFrame();

        shot.FireShot();
        // Long enough for the slowest case, "spiral", which fires its last bullet in frame 24.
        const int Frames = 30;
        RunFrames(Frames);

        Assert.False(shot.IsPatternRunning);
        Assert.Equal(flights.Length, PatternField.Count);
        for (int i = 0; i < flights.Length; i++)
        {
            // The frame of firing counts as flight too, hence the + 1: a bullet of frame 0 has
            // flown for 31 frames, one of frame 12 for 19.
            float seconds = (Frames - flights[i].Frame + 1) / 60f;
            Vector2 wanted = Muzzle + PatternHelpers.GetDirection(flights[i].Heading) * flights[i].Speed * seconds;
            Vector2 found = PatternField.Bullets[i].Position;
            // The tolerance is smaller than one frame of flight even at the lowest speed, where
            // 0.5 / 60 is about 0.008. A bullet fired one frame early or late therefore fails.
            Assert.True(Vector2.Distance(wanted, found) < 0.005f, $"bullet {i} is at {found} instead of {wanted}");
        }
    }

    [Theory]
    [InlineData(3, 180)]
    [InlineData(8, 360)]
    public void Random_bullets_stay_within_their_range_and_are_spread_evenly_over_its_quarters(int bullets, float range)
    {
        // Without a delay between bullets they are all in the field as soon as FireShot returns,
        // so no frame has to run.
        RandomShot shot = Set(
            new GameObject("Gun").Add<RandomShot>(),
            bullets,
            s => (s.RangeDegrees, s.MaxSecondsBetweenBullets) = (range, 0)
        );
        shot.FireShot();
        int[] quarters = new int[4];
        // The range is centred on 180. With a range of 360, heading 90 gives (90 - 180 + 180) / 90
        // = 1, the second quarter. A heading beyond the upper end gives an index of 4 or more,
        // which throws.
        foreach (Bullet bullet in PatternField.Bullets)
            quarters[(int)((bullet.Heading - 180 + range / 2) / (range / 4))]++;
        Assert.Equal(bullets, quarters.Sum());
        // Eight bullets must fall two into each quarter. Three are too few to fill the quarters,
        // so for them just the range and the number count.
        Assert.All(quarters, quarter => Assert.True(bullets < 4 || quarter == bullets / 4));
    }

    [Fact]
    public void Shot_in_the_shape_of_a_picture_begins_with_the_last_line()
    {
        // The comment and the blank line are dropped, both kinds of line ending are accepted, and
        // the gap inside "* *" is kept.
        Assert.Equal(["***", "* *"], PictureShot.ParsePicture("# a comment\n* *\r\n\r\n***\n"));
    }
}
