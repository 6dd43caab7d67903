namespace NV.Activities.Trials;

public class LightTheLantern : DatasetScript<TrialQuestion>;
public class WordRainAgain : DatasetScript<TrialQuestion>;
public class DinosaurNest : DatasetScript<TrialQuestion>;
public class ShakeTheGlobe : DatasetScript<TrialQuestion>;
public class BounceAndSort : DatasetScript<TrialQuestion>;
public class CatchTheBubble : DatasetScript<TrialQuestion>;
public class StoryInTheStars : DatasetScript<TrialQuestion>;
public class ShootTheWord : DatasetScript<TrialQuestion>;

public class TrialQuestion
{
    public int QuestionNumber;
    public string Word = "", Wrong1 = "", Wrong2 = "", Sentence = "";
    public string[] Letters = [], Others = [];
}
