package android.content;

/** What a desktop has of it: the type that the activity's methods take. */
public class Context {}
