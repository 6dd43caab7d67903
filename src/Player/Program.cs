using NV.Engine;
using NV.Player;

SystemMemory.ReturnWhatIsFreed();
System.Reflection.Assembly.Load("NV.App"); // scenes name its types, also where nothing else here has used one yet

// One program; its first word says what it does. Without one, or with a launch address, it opens the window.
try
{
    return args switch
    {
        ["picture", var recipe, var seconds, var file, .. var options] => PictureCommand.Run(recipe, seconds, file, options),
        ["scene", var name] => WindowCommand.RunScene(name),
        ["play", .. var names] => PlayCommand.Run(names),
        ["monkey", var minutes, .. var names] => PlayCommand.RunMonkey(minutes, names),
        ["pace", .. var names] => PaceCommand.Run(names),
        ["frames", .. var names] => PlayedFrames.Print(names),
        ["fields", .. var names] => FieldsCommand.Run(names),
        ["questions", var activity] => QuestionsCommand.Show(activity),
        ["questions", var activity, var file] => QuestionsCommand.Play(activity, file),
        ["questions", var activity, var file, var dataset] => QuestionsCommand.Play(activity, file, dataset),
        ["bench", .. var names] => BenchCommand.Run(names),
        [ProcessMeasures.PrintsMemory] => ProcessMeasures.PrintMemory(),
        [ProcessMeasures.PrintsGrowth] => ProcessMeasures.PrintGrowth(),
        ["lock"] => PrintLock(),
        [] => WindowCommand.Run(""),
        [var address] when address.Contains("://") => WindowCommand.Run(address),
        _ => Usage(),
    };
}
catch (CommandException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 2;
}

static int PrintLock()
{
    Console.Error.Write("A password for the developers' tools: ");
    if (Console.ReadLine() is not { Length: > 0 } password) return 2;
    Console.WriteLine($"\"developerPassword\": \"{NV.DebugTools.PasswordHash.Of(password)}\"");
    return 0;
}

static int Usage()
{
    Console.Error.WriteLine("""
        ./run                                                 opens the window
        ./run 'nuvelapp://?activity=…'                        the same from a launch address
        ./run scene SCENE                                     opens the window with one scene alone
        ./run play [ACTIVITY…]                                the auto-player plays the activities without a window
        ./run play keys [ACTIVITY…]                           the same with keys alone, by what the screen reader says
        ./run play breaks [ACTIVITY…]                         what is on record when a student was interrupted
        ./run play asks [ACTIVITY…]                           whether all is heard when a student asks for the task in between
        ./run play hands [ACTIVITY…]                          with hands as children have them
        ./run play waits [ACTIVITY…]                          with a child who does one thing and then waits
        ./run pace [all] [again] [listens] [log] [ACTIVITY…]  how long a child waits in them
        ./run frames [ACTIVITY…]                              what their frames take on a screen of 1920 × 1080
        ./run fields [ACTIVITY[:FIELD]…]                      what comes of other values, spellings and gaps in their questions
        ./run questions ACTIVITY [FILE.json [DATASET]]        its questions, or what comes of others in their place
        ./run monkey MINUTES[:SEED] [ACTIVITY…]               a monkey plays them, and must not get them stuck
        ./run picture RECIPE SECONDS FILE.png [1024x768] [es] what the screen shows after that time of play
          … tap:hat 'drag:hat>shelf' type:hola wait:1.5       and after taps, drags, keys and more play
        ./run picture Art FILE.png [WORD]                     all drawings, or those with that word in their names
        ./run lock                                            asks for a password, and prints its line for cloud.json
        ./run bench [NAME…]                                   measures, beside the budgets
        """);
    return 2;
}
