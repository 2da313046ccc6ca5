using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>The window's pointer, in the window's own points.</summary>
public interface IPointer
{
    Vector2 At { get; set; }

    /// <summary>How far a caught one has moved since the last picture.</summary>
    Vector2 Way { get; }

    /// <summary>Near the window's edge or beyond it, where ways get lost.</summary>
    bool IsLeaving { get; }

    /// <summary>The corner of the window that is farthest from here, a little inside.</summary>
    Vector2 FarCorner { get; }

    /// <summary>Of the window.</summary>
    Vector2 Size { get; }

    /// <summary>A caught one is put into the window's middle. Some systems tell that as a way from there, and soon afterwards as one back.</summary>
    bool TellsPutting { get; }

    void Catch();
    void LetGo();
}

/// <summary>
/// The mouse while it steers. Most tell ways, and are caught, so that they have no end. Remote screens, virtual machines and
/// tablets tell places, and caught they tell nothing or nonsense: these are followed where they go. Which it is shows when the
/// pointer is put elsewhere: a way goes on from there, a place comes back.
/// </summary>
public sealed class HeldMouse(IPointer pointer)
{
    /// <summary>In pictures: until the system has forgotten where the pointer was, and how often a place has to come back.</summary>
    const int Settles = 3, Sure = 3;

    /// <summary>In pictures. Who rests may go on with another hand, and a caught mouse would not hear of it.</summary>
    const int Rest = 60;

    /// <summary>In the window's points: how far a mouse gets in a picture, and what no hand does.</summary>
    const float Near = 150, Nonsense = 2000;

    /// <summary>Of a caught one, until it has told both that it was put into the middle and that it was not.</summary>
    const int DoubtfulWays = 5;

    /// <summary>Where it was seen, and where it was put to learn what it is.</summary>
    Vector2? last, put;
    int settling, still, cameBack, doubtful;
    bool tellsPlaces, wasLeaving;

    /// <summary>Of the window, as one began to learn what it is.</summary>
    Vector2 size;

    /// <summary>From where it was caught.</summary>
    Vector2 toMiddle;

    /// <summary>Where it was told to be as the window changed. From the next place on it counts again.</summary>
    Vector2? stale;

    public bool IsHeld { get; private set; }
    public bool IsCaught { get; private set; }

    /// <summary>Where it stands, once it is known to tell places.</summary>
    public Vector2? Place => IsHeld && tellsPlaces ? last : null;

    public void Take()
    {
        IsHeld = true;
        Begin();
    }

    public void Free()
    {
        if (IsCaught)
            pointer.LetGo();
        IsHeld = IsCaught = false;
    }

    /// <summary>Once a picture: how far it has moved.</summary>
    public Vector2 Look()
    {
        if (!IsHeld)
            return default;
        // As the window fills the screen, or leaves it, a caught mouse seems to fly, one that was put elsewhere is outside, and places count from another corner.
        bool isSame = pointer.Size == size;
        if (IsCaught)
        {
            Vector2 way = OfHand(pointer.Way);
            still = way == default ? still + 1 : 0;
            if (isSame && still <= Rest && way.Length() < Nonsense)
                return way;
            pointer.LetGo();
        }
        else if (isSame)
        {
            return Step(pointer.At);
        }
        else if (tellsPlaces)
        {
            (last, put, stale, size) = (null, null, pointer.At, pointer.Size);
            return default;
        }
        Begin();
        return default;
    }

    /// <summary>Without what the system has added by putting the pointer elsewhere: the ship would fly away, and back.</summary>
    Vector2 OfHand(Vector2 way)
    {
        if (doubtful == 0 || way == default)
            return way;
        doubtful--;
        Vector2 rest = way - (Vector2.Dot(way, toMiddle) < 0 ? -toMiddle : toMiddle);
        return rest.Length() < way.Length() / 2 ? rest : way;
    }

    void Begin() => (IsCaught, tellsPlaces, wasLeaving, last, put, stale, settling, still, size) = (false, false, false, null, null, null, Settles, 0, pointer.Size);

    void Ask() => (pointer.At, cameBack) = ((put = pointer.FarCorner).Value, 0);

    Vector2 Step(Vector2 at)
    {
        if (at == stale)
            return default;
        stale = null;
        if (settling > 0)
        {
            if (--settling == 0)
                Ask();
            return default;
        }
        if (put is { } from)
        {
            float gone = Vector2.Distance(at, from);
            // Some systems round the place that they are given.
            if (gone < 1)
                return default;
            if (gone < (last is { } old ? Vector2.Distance(at, old) : Near))
            {
                (toMiddle, doubtful) = (pointer.Size / 2 - at, pointer.TellsPutting ? DoubtfulWays : 0);
                pointer.Catch();
                (IsCaught, tellsPlaces) = (true, false);
                return at - from;
            }
        }
        Vector2 way = last is { } before ? at - before : default;
        last = at;
        if (put != null && way != default && ++cameBack >= Sure)
            (put, tellsPlaces) = (null, true);
        bool isLeaving = pointer.IsLeaving;
        if (put == null && isLeaving && !wasLeaving)
            Ask();
        wasLeaving = isLeaving;
        return way;
    }
}
