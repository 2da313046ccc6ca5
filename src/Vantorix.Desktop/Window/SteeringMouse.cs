using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>The mouse pointer, in the window's own points.</summary>
public interface IPointer
{
    Vector2 Position { get; set; }

    /// <summary>Movement of a captured pointer since the last frame.</summary>
    Vector2 CapturedMovement { get; }

    /// <summary>Whether the pointer is near the window's edge or outside, where movement gets lost.</summary>
    bool IsLeaving { get; }

    /// <summary>The corner of the window that is farthest from the pointer, slightly inside.</summary>
    Vector2 FarCorner { get; }

    /// <summary>Size of the window.</summary>
    Vector2 Size { get; }

    /// <summary>
    /// Whether the system may report the pointer's jump to the window's centre, which happens on capture, as a movement
    /// there and soon afterwards back.
    /// </summary>
    bool MayReportJump { get; }

    void Capture();
    void Release();
}

/// <summary>
/// The mouse, or a similar device, while it steers the ship.
/// <para>
/// A mouse reports movements. It is captured, so that the window's edge does not stop it. Remote desktops, virtual
/// machines and tablets report positions. When they are captured, they report nothing or nonsense, so their pointer is
/// left free and followed.
/// </para>
/// <para>
/// A test finds out which kind of device this is. It moves the pointer elsewhere. A mouse continues from there, but the
/// pointer of another device jumps back.
/// </para>
/// </summary>
public sealed class SteeringMouse(IPointer pointer)
{
    /// <summary>What happens with the device at present.</summary>
    enum Phase
    {
        /// <summary>It does not steer the ship.</summary>
        Idle,

        /// <summary>A test is about to begin. The system may still report an old position of the pointer.</summary>
        Settling,

        /// <summary>The pointer was moved elsewhere, and the device has not shown yet which kind it is.</summary>
        Testing,

        /// <summary>The device is a mouse and captured.</summary>
        Captured,

        /// <summary>The device reports positions, so its pointer is followed.</summary>
        Following,
    }

    /// <summary>Frames until the system has forgotten the pointer's old position.</summary>
    const int SettleFrames = 3;

    /// <summary>How often the pointer must jump back to prove that the device reports positions.</summary>
    const int RequiredJumpBacks = 3;

    /// <summary>
    /// Frames without movement after which a captured mouse is released and tested again. The player may have changed
    /// to another device, which would go unnoticed.
    /// </summary>
    const int RetestFrames = 60;

    /// <summary>The farthest that a mouse moves in one frame, in window points.</summary>
    const float MaxMouseMove = 150;

    /// <summary>A distance that only an error can produce, in window points.</summary>
    const float ImpossibleMove = 2000;

    /// <summary>
    /// Movements after a capture among which the system may report the pointer's jump to the centre and back.
    /// </summary>
    const int DoubtfulMoves = 5;

    Phase phase;

    /// <summary>Size of the window when the test began.</summary>
    Vector2 sizeAtTest;

    // While the pointer is settling or being tested.

    int settleFramesLeft;

    /// <summary>Where the pointer was moved to for the test.</summary>
    Vector2 testPosition;

    /// <summary>How often the pointer has jumped back in this test.</summary>
    int jumpBacks;

    // While the mouse is captured.

    /// <summary>Frames without movement.</summary>
    int framesWithoutMovement;

    /// <summary>From the place of the capture to the window's centre.</summary>
    Vector2 captureToCentre;
    int doubtfulMovesLeft;

    // While the pointer is followed, and in later tests of the same device.

    /// <summary>Whether the device is known to report positions, not movements.</summary>
    bool reportsPositions;

    /// <summary>The last known position.</summary>
    Vector2? lastPosition;

    /// <summary>Whether the pointer was near the window's edge in the last frame.</summary>
    bool wasLeaving;

    /// <summary>
    /// Position reported when the window changed its size. The pointer is ignored until it reports another one.
    /// </summary>
    Vector2? stalePosition;

    public bool IsSteering => phase != Phase.Idle;
    public bool IsCaptured => phase == Phase.Captured;

    /// <summary>The pointer's position, or null unless the device is known to report positions.</summary>
    public Vector2? ReportedPosition => IsSteering && reportsPositions ? lastPosition : null;

    public void StartSteering() => BeginTest();

    public void StopSteering()
    {
        if (IsCaptured)
            pointer.Release();
        phase = Phase.Idle;
    }

    /// <summary>Must be called once per frame. Returns the movement since the last call.</summary>
    public Vector2 ReadMotion()
    {
        if (!IsSteering)
            return default;
        // When the window enters or leaves full screen, a captured mouse seems to jump, a pointer moved for the test is
        // outside, and positions count from another corner.
        bool isSameSize = pointer.Size == sizeAtTest;
        if (IsCaptured)
            return ReadCapturedMotion(isSameSize);
        if (isSameSize)
            return ReadFreeMotion(pointer.Position);
        if (reportsPositions)
            WaitForNewPosition();
        else
            BeginTest();
        return default;
    }

    void WaitForNewPosition()
    {
        phase = Phase.Following;
        lastPosition = null;
        stalePosition = pointer.Position;
        sizeAtTest = pointer.Size;
    }

    Vector2 ReadCapturedMotion(bool isSameSize)
    {
        Vector2 motion = RemoveJump(pointer.CapturedMovement);
        framesWithoutMovement = motion == default ? framesWithoutMovement + 1 : 0;
        bool isCredible = isSameSize && framesWithoutMovement <= RetestFrames && motion.Length() < ImpossibleMove;
        if (isCredible)
            return motion;
        pointer.Release();
        BeginTest();
        return default;
    }

    /// <summary>
    /// Removes the jump to the window's centre or back from a movement. It would make the ship fly away and back.
    /// </summary>
    Vector2 RemoveJump(Vector2 motion)
    {
        if (doubtfulMovesLeft == 0 || motion == default)
            return motion;
        doubtfulMovesLeft--;
        Vector2 jump = Vector2.Dot(motion, captureToCentre) < 0 ? -captureToCentre : captureToCentre;
        Vector2 rest = motion - jump;
        bool containsJump = rest.Length() < motion.Length() / 2;
        return containsJump ? rest : motion;
    }

    /// <summary>Begins the test of the device. The pointer is moved after a moment.</summary>
    void BeginTest()
    {
        phase = Phase.Settling;
        reportsPositions = false;
        wasLeaving = false;
        lastPosition = null;
        stalePosition = null;
        settleFramesLeft = SettleFrames;
        framesWithoutMovement = 0;
        sizeAtTest = pointer.Size;
    }

    void MovePointerAway()
    {
        phase = Phase.Testing;
        testPosition = pointer.FarCorner;
        pointer.Position = testPosition;
        jumpBacks = 0;
    }

    /// <summary>Reads a pointer that is not captured, and finds out whether it can be.</summary>
    Vector2 ReadFreeMotion(Vector2 position)
    {
        if (position == stalePosition)
            return default;
        stalePosition = null;
        if (phase == Phase.Settling)
        {
            settleFramesLeft--;
            if (settleFramesLeft == 0)
                MovePointerAway();
            return default;
        }
        if (phase == Phase.Testing)
        {
            // Some systems round the position that they are given.
            bool hasMoved = Vector2.Distance(position, testPosition) >= 1;
            if (!hasMoved)
                return default;
            if (ContinuesFromTest(position))
            {
                Capture(position);
                return position - testPosition;
            }
        }
        return FollowPointer(position);
    }

    /// <summary>Returns the movement of a pointer that has not continued from where a test has put it.</summary>
    Vector2 FollowPointer(Vector2 position)
    {
        Vector2 motion = lastPosition is { } before ? position - before : default;
        lastPosition = position;
        if (phase == Phase.Testing && motion != default)
            CountJumpBack();
        TestAgainAtEdge();
        return motion;
    }

    /// <summary>
    /// Whether the pointer continues from where the test has put it, as that of a mouse does. Those of other devices
    /// return to where they were before.
    /// </summary>
    bool ContinuesFromTest(Vector2 position)
    {
        float distanceFromLast = lastPosition is { } old ? Vector2.Distance(position, old) : MaxMouseMove;
        return Vector2.Distance(position, testPosition) < distanceFromLast;
    }

    /// <summary>
    /// Repeats the test when the pointer comes near the window's edge. If the player has changed to a mouse, its
    /// movement would get lost there.
    /// </summary>
    void TestAgainAtEdge()
    {
        bool isLeaving = pointer.IsLeaving;
        if (phase == Phase.Following && isLeaving && !wasLeaving)
            MovePointerAway();
        wasLeaving = isLeaving;
    }

    void Capture(Vector2 position)
    {
        captureToCentre = pointer.Size / 2 - position;
        doubtfulMovesLeft = pointer.MayReportJump ? DoubtfulMoves : 0;
        pointer.Capture();
        phase = Phase.Captured;
        reportsPositions = false;
    }

    /// <summary>Ends the test once the pointer has jumped back often enough.</summary>
    void CountJumpBack()
    {
        jumpBacks++;
        if (jumpBacks < RequiredJumpBacks)
            return;
        phase = Phase.Following;
        reportsPositions = true;
    }
}
