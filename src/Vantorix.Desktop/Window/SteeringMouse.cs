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

    /// <summary>The last known position.</summary>
    Vector2? lastPosition;

    /// <summary>Where the pointer was moved to for the test, or null if no test is running.</summary>
    Vector2? testPosition;
    int settleFramesLeft;

    /// <summary>Frames without movement of a captured mouse.</summary>
    int framesWithoutMovement;

    /// <summary>How often the pointer has jumped back in this test.</summary>
    int jumpBacks;
    int doubtfulMovesLeft;

    /// <summary>Whether the device is known to report positions, not movements.</summary>
    bool reportsPositions;

    /// <summary>Whether the pointer was near the window's edge in the last frame.</summary>
    bool wasLeaving;

    /// <summary>Size of the window when the test began.</summary>
    Vector2 sizeAtTest;

    /// <summary>From the place of the capture to the window's centre.</summary>
    Vector2 captureToCentre;

    /// <summary>
    /// Position reported when the window changed its size. The pointer is ignored until it reports another one.
    /// </summary>
    Vector2? stalePosition;

    public bool IsSteering { get; private set; }
    public bool IsCaptured { get; private set; }

    /// <summary>The pointer's position, or null unless the device is known to report positions.</summary>
    public Vector2? ReportedPosition => IsSteering && reportsPositions ? lastPosition : null;

    public void StartSteering()
    {
        IsSteering = true;
        BeginTest();
    }

    public void StopSteering()
    {
        if (IsCaptured)
            pointer.Release();
        IsSteering = IsCaptured = false;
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
            return FollowPointer(pointer.Position);
        if (reportsPositions)
            WaitForNewPosition();
        else
            BeginTest();
        return default;
    }

    void WaitForNewPosition()
    {
        lastPosition = null;
        testPosition = null;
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
        IsCaptured = false;
        reportsPositions = false;
        wasLeaving = false;
        lastPosition = null;
        testPosition = null;
        stalePosition = null;
        settleFramesLeft = SettleFrames;
        framesWithoutMovement = 0;
        sizeAtTest = pointer.Size;
    }

    void MovePointerAway()
    {
        Vector2 corner = pointer.FarCorner;
        testPosition = corner;
        pointer.Position = corner;
        jumpBacks = 0;
    }

    /// <summary>Follows a pointer that is not captured, and finds out whether it can be.</summary>
    Vector2 FollowPointer(Vector2 position)
    {
        if (position == stalePosition)
            return default;
        stalePosition = null;
        if (settleFramesLeft > 0)
        {
            settleFramesLeft--;
            if (settleFramesLeft == 0)
                MovePointerAway();
            return default;
        }
        if (testPosition is { } start)
        {
            // Some systems round the position that they are given.
            bool hasMoved = Vector2.Distance(position, start) >= 1;
            if (!hasMoved)
                return default;
            if (ContinuesFrom(start, position))
            {
                Capture(position);
                return position - start;
            }
        }
        Vector2 motion = lastPosition is { } before ? position - before : default;
        lastPosition = position;
        if (testPosition != null && motion != default)
            CountJumpBack();
        TestAgainAtEdge();
        return motion;
    }

    /// <summary>
    /// Whether the pointer continues from where the test has put it, as that of a mouse does. Those of other devices
    /// return to where they were before.
    /// </summary>
    bool ContinuesFrom(Vector2 start, Vector2 position)
    {
        float distanceFromLast = lastPosition is { } old ? Vector2.Distance(position, old) : MaxMouseMove;
        return Vector2.Distance(position, start) < distanceFromLast;
    }

    /// <summary>
    /// Repeats the test when the pointer comes near the window's edge. If the player has changed to a mouse, its
    /// movement would get lost there.
    /// </summary>
    void TestAgainAtEdge()
    {
        bool isLeaving = pointer.IsLeaving;
        if (testPosition == null && isLeaving && !wasLeaving)
            MovePointerAway();
        wasLeaving = isLeaving;
    }

    void Capture(Vector2 position)
    {
        captureToCentre = pointer.Size / 2 - position;
        doubtfulMovesLeft = pointer.MayReportJump ? DoubtfulMoves : 0;
        pointer.Capture();
        IsCaptured = true;
        reportsPositions = false;
    }

    /// <summary>Ends the test once the pointer has jumped back often enough.</summary>
    void CountJumpBack()
    {
        jumpBacks++;
        if (jumpBacks < RequiredJumpBacks)
            return;
        testPosition = null;
        reportsPositions = true;
    }
}
