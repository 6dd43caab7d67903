using NV.Input;

namespace NV.Activities.WordVideos;

/// <summary>Tickets for the films of words. The one that is shown stands out, and those that were seen are punched.</summary>
public class TicketRow : Component
{
    const float Higher = 0.12f, Time = 0.15f;

    internal ChoiceBoard _tickets = null!;

    /// <summary>Raises the ticket of the film that begins, and answers its number.</summary>
    public int Take(SceneObject? ticket)
    {
        Tween.MoveLocal(ticket!, Axis.Y, ticket!.LocalPosition.Y + Higher, Time);
        return Array.FindIndex(_tickets._cards, card => card.Object == ticket);
    }

    /// <summary>Marks a ticket as used. It can't be used again, and any other one may be the next.</summary>
    public void Punch(SceneObject? ticket)
    {
        Tween.MoveLocal(ticket!, Axis.Y, ticket!.LocalPosition.Y - Higher, Time);
        var card = ticket.Get<ChoiceCard>()!;
        card._game.Live?.Play("right");
        card.IsOpen = false;
        CorrectAnswer.Mark(Array.Find(_tickets._cards, other => other.Get<Clickable>()!.IsOn)?.Object, true);
    }
}
